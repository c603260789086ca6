/*
 * Draws one or two panes, with a splitter between two, and keeps a single number in state: the
 * size of the secondary pane, in pixels or percent. The primary pane gets no size of its own from
 * here. Dragging, arrow keys and window resizes are turned into a position of the splitter,
 * measured in the page, which getSecondaryPaneSize converts into that number. Presses in quick
 * succession and the calls of an owner set the number directly. Callbacks run after the update,
 * when the state before and after differs.
 */
import { Children, Component, createRef, isValidElement, type KeyboardEvent, type PointerEvent, type ReactNode } from 'react';
import { getSecondaryPaneSize } from '../../base/getSecondaryPaneSize';
import { takeArrowKey } from './takeArrowKey';

interface Props {
  customClassName?: string;
  /** One above the other instead of side by side. */
  vertical?: boolean;
  /** Sizes are shares of the layout instead of pixels. */
  percentage?: boolean;
  /** The pane that takes the remaining space: 0 or 1. */
  primaryIndex?: number;
  /**
   * With `percentage` this is a share too: maximizeSecondaryPane() subtracts it from 100.
   */
  primaryMinSize?: number;
  secondaryMinSize?: number;
  /**
   * Without it the splitter starts in the middle; 0 counts as given.
   */
  secondaryInitialSize?: number;
  /** What a double press on the splitter restores; without it the minimum size. */
  secondaryDefaultSize?: number;
  /**
   * Also reports sizes that no drag caused, such as the first one after mounting, unless that is
   * 0.
   */
  onSecondaryPaneSizeChange?(size: number): void;
  onDragStart?(): void;
  onDragEnd?(): void;
  /** Gets the layout, whose operations its owner may call. */
  initMediator?(layout: SplitterLayout): void;
  /** The first two are the panes. */
  children?: ReactNode;
}

interface State {
  secondaryPaneSize: number;
  resizing: boolean;
}

const doublePressTime = 300;
/**
 * In pixels; stands in while no splitter is drawn, as with a single pane.
 */
const assumedSplitterSize = 4;

/** Two panes with a splitter between them that the user drags. */
export class SplitterLayout extends Component<Props, State> {
  override readonly state: State = { secondaryPaneSize: 0, resizing: false };
  private readonly container = createRef<HTMLDivElement>();
  private readonly splitter = createRef<HTMLDivElement>();
  /**
   * Time stamp of the last press that began a drag; the second press of a pair leaves it as it is.
   */
  private lastMouseDown = 0;

  constructor(props: Props) {
    super(props);
    // The owner gets the layout before it is mounted: it may keep the reference, but sizes can be
    // set only after mounting.
    props.initMediator?.(this);
  }

  setSecondaryPaneSize(secondaryPaneSize: number): void {
    this.setState({ secondaryPaneSize });
  }

  maximizeSecondaryPane(): void {
    if (!this.props.percentage) throw new Error('maximizeSecondaryPane() is only supported in SplitterLayout with prop `percentage`');
    // With a primaryMinSize of 20 the secondary pane gets 80.
    this.setSecondaryPaneSize(100 - (this.props.primaryMinSize ?? 0));
  }

  secondaryPaneIsMinimizedToDefault(): boolean {
    return this.state.secondaryPaneSize === this.getDefaultSize();
  }

  minimizeSecondaryPaneToDefault(): void {
    this.setSecondaryPaneSize(this.getDefaultSize());
  }

  override componentDidMount(): void {
    window.addEventListener('resize', this.keepMinimumSizes);
    // Only now can the middle be measured, so the first drawing has a size of 0.
    this.setSecondaryPaneSize(this.props.secondaryInitialSize ?? this.getSizeInMiddle());
  }

  override componentWillUnmount(): void {
    window.removeEventListener('resize', this.keepMinimumSizes);
  }

  override componentDidUpdate(_: Props, before: State): void {
    const { secondaryPaneSize, resizing } = this.state;
    if (secondaryPaneSize !== before.secondaryPaneSize) this.props.onSecondaryPaneSizeChange?.(secondaryPaneSize);
    // Start and end are told by the change of `resizing`, so a release without a drag, as after a
    // double press, reports nothing.
    if (resizing === before.resizing) return;
    if (resizing) this.props.onDragStart?.();
    else this.props.onDragEnd?.();
  }

  override render(): ReactNode {
    const { customClassName, vertical, percentage, primaryIndex, secondaryDefaultSize, children } = this.props;
    const { secondaryPaneSize, resizing } = this.state;
    // a pane that is left out keeps its place, so that the other one is not built anew
    const panes = Children.toArray(children).slice(0, 2);
    // A lone pane is primary whatever primaryIndex says, and so never gets a fixed size; with two
    // panes, any value but 1 means the first.
    const primary = panes.length < 2 || primaryIndex !== 1 ? 0 : 1;
    const size = `${secondaryPaneSize}${percentage ? '%' : 'px'}`;
    const classNames = [
      'splitter-layout',
      customClassName,
      vertical && 'splitter-layout-vertical',
      secondaryPaneSize === secondaryDefaultSize && 'splitter-layout-default',
      resizing && 'layout-changing',
    ];
    // Without children one empty primary pane is drawn. Text has no key, so its index serves.
    const [first, second] = (panes.length ? panes : [null]).map((pane, index) => (
      <SplitterPane
        key={isValidElement(pane) ? pane.key : index}
        isPrimary={index === primary}
        style={index === primary ? undefined : vertical ? { height: size } : { width: size }}
      >
        {pane}
      </SplitterPane>
    ));
    return (
      <div ref={this.container} className={classNames.filter(Boolean).join(' ')}>
        {[
          first,
          second && (
            // biome-ignore lint/a11y/useSemanticElements: a line cannot hold the handle
            <div
              key="splitter"
              ref={this.splitter}
              role="separator"
              aria-label="Resize"
              aria-orientation={vertical ? 'horizontal' : 'vertical'}
              aria-valuenow={Math.round(secondaryPaneSize)}
              tabIndex={0}
              className="layout-splitter"
              onKeyDown={this.onKeyDown}
            >
              <div
                className="layout-splitter__inner"
                onPointerDown={this.onPress}
                onPointerMove={this.onMove}
                onPointerUp={this.onRelease}
                onPointerCancel={this.onRelease}
              />
            </div>
          ),
          second,
        ]}
      </div>
    );
  }

  private readonly onPress = (event: PointerEvent): void => {
    if (event.button !== 0) return;
    event.preventDefault();
    if (event.timeStamp - this.lastMouseDown < doublePressTime) {
      const defaultSize = this.getDefaultSize();
      // With a default of 200, a pane at 200 grows to 300, and one of any other size goes back to
      // 200. Returning here keeps the second press from starting a drag.
      this.setSecondaryPaneSize(this.secondaryPaneIsMinimizedToDefault() ? Math.floor(defaultSize * 1.5) : defaultSize);
      return;
    }
    this.lastMouseDown = event.timeStamp;
    event.currentTarget.setPointerCapture(event.pointerId); // moves arrive over embedded pages too
    getSelection()?.removeAllRanges();
    this.setState({ resizing: true });
  };

  private readonly onMove = (event: PointerEvent): void => {
    // The pointer is taken as the splitter's centre: at 302, in a layout that starts at 100 with a
    // splitter of 4, the offset is 302 - 100 - 2 = 200.
    if (this.state.resizing) this.setSecondaryPaneSize(this.getSizeAt(this.props.vertical ? event.clientY : event.clientX, true));
  };

  private readonly onRelease = (): void => this.setState({ resizing: false });

  private readonly onKeyDown = (event: KeyboardEvent): void => {
    const way = takeArrowKey(event, this.props.vertical === true);
    // Starts from where the splitter is drawn, not from the state. The arrow moves the splitter,
    // so whether the secondary pane grows depends on its side.
    if (way) this.setSecondaryPaneSize(this.getSizeAt(this.measure(this.splitter.current!).start + way, false));
  };

  /**
   * A field with an arrow function, so that the same function is added and removed as listener.
   */
  private readonly keepMinimumSizes = (): void => {
    // Direct children only: a pane may hold a layout of its own.
    const secondary = this.container.current!.querySelector(':scope > .layout-pane:not(.layout-pane-primary)');
    // Shares follow the window by themselves, and a lone pane has no size to keep.
    if (this.props.percentage || !this.splitter.current || !secondary) return;
    const size = this.getSizeAt(this.measure(this.splitter.current).start, false);
    // one that fits keeps its size, even while a style shows less of it
    if (Math.abs(size - this.measure(secondary).size) > 1) this.setSecondaryPaneSize(size);
  };

  private getDefaultSize(): number {
    // A default of 0 counts as none and falls through to the minimum.
    return this.props.secondaryDefaultSize || this.props.secondaryMinSize || 0;
  }

  private getSizeInMiddle(): number {
    const { start, size } = this.measure(this.container.current!);
    // A layout of 1000 with a splitter of 4 puts the splitter's start at 498, which leaves 498 on
    // both sides.
    return this.getSizeAt(start + (size - this.getSplitterSize()) / 2, false);
  }

  /** The secondary pane's size with the splitter's start, or its centre, at the position. */
  private getSizeAt(position: number, isCentre: boolean): number {
    const container = this.measure(this.container.current!);
    const splitterSize = this.getSplitterSize();
    const offset = position - container.start - (isCentre ? splitterSize / 2 : 0);
    return getSecondaryPaneSize(offset, container.size, splitterSize, this.props);
  }

  private getSplitterSize(): number {
    return this.splitter.current ? this.measure(this.splitter.current).size : assumedSplitterSize;
  }

  private measure(element: Element): { start: number; size: number } {
    // Relative to the viewport, as are clientX and clientY, so the two can be subtracted from each
    // other.
    const { left, top, width, height } = element.getBoundingClientRect();
    return this.props.vertical ? { start: top, size: height } : { start: left, size: width };
  }
}

function SplitterPane({ isPrimary, style, children }: { isPrimary: boolean; style?: object; children: ReactNode }) {
  return (
    <div className={isPrimary ? 'layout-pane layout-pane-primary' : 'layout-pane'} style={style}>
      {children}
    </div>
  );
}
