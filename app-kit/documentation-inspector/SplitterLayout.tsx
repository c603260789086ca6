/*
 * Lays out up to two panes and lets the user move the border between them. The one size in the
 * state is that of the secondary pane, in percent or pixels; the primary pane takes the rest.
 * Pointer positions and the measured boxes go through `getSizeAt` into that state, and
 * `componentDidUpdate` tells the host what changed. The handle captures the pointer on a press, so
 * the same element gets the moves and the release.
 */
import './splitterLayout.css';
import { Children, Component, createRef, type PointerEvent, type ReactNode } from 'react';
import { getSecondaryPaneSize } from '../../base/getSecondaryPaneSize';
import { joinClassNames } from '../joinClassNames';

interface Props {
  customClassName?: string;
  /** One above the other instead of side by side. */
  vertical?: boolean;
  /** Sizes are shares of the layout instead of pixels. */
  percentage?: boolean;
  /** The pane that takes the remaining space: 0 or 1. */
  primaryIndex?: number;
  primaryMinSize?: number;
  /** What a double click on the handle restores; without it the minimum size. */
  secondaryDefaultSize?: number;
  /** Without it both panes get the same space. */
  secondaryInitialSize?: number;
  secondaryMinSize?: number;
  onDragStart?(size: number): void;
  onDragEnd?(size: number, sameSize: number): void;
  /**
   * Also called for changes without a drag, such as a double click or the first measuring.
   */
  onSizeChanged?(size: number): void;
  /** The first two are the panes. */
  children?: ReactNode;
}

interface State {
  secondaryPaneSize: number;
  resizing: boolean;
}

/**
 * In pixels, for as long as no handle is in the page to be measured, as with a single pane.
 */
const assumedHandleSize = 4;

/** Two panes with a handle between them that the user drags. */
export class SplitterLayout extends Component<Props, State> {
  override readonly state: State = { secondaryPaneSize: this.props.secondaryInitialSize ?? 0, resizing: false };
  private readonly container = createRef<HTMLDivElement>();
  private readonly handle = createRef<HTMLDivElement>();

  setSecondaryPaneSize(secondaryPaneSize: number): void {
    this.setState({ secondaryPaneSize });
  }

  maximizeSecondaryPane(): void {
    if (!this.props.percentage) throw new Error('maximizeSecondaryPane() is only supported in SplitterLayout with prop `percentage`');
    // With a `primaryMinSize` of 20 the secondary pane gets 80 percent.
    this.setSecondaryPaneSize(100 - (this.props.primaryMinSize ?? 0));
  }

  isReset(): boolean {
    return this.state.secondaryPaneSize === this.getResetSize();
  }

  reset(): void {
    this.setSecondaryPaneSize(this.getResetSize());
  }

  override componentDidMount(): void {
    window.addEventListener('resize', this.keepMinimumSizes);
    if (this.props.secondaryInitialSize !== undefined) return;
    const { start, size } = this.measure(this.container.current!);
    // Centres the handle: in a layout of 804 pixels with a handle of 4 it starts 400 pixels in,
    // which leaves 400 on either side.
    this.setSecondaryPaneSize(this.getSizeAt(start + (size - this.getHandleSize()) / 2));
  }

  override componentWillUnmount(): void {
    window.removeEventListener('resize', this.keepMinimumSizes);
  }

  override componentDidUpdate(_: Props, before: State): void {
    const { secondaryPaneSize, resizing } = this.state;
    // Setting the size it already has reports nothing.
    if (secondaryPaneSize !== before.secondaryPaneSize) this.props.onSizeChanged?.(secondaryPaneSize);
    // A drag is reported when `resizing` flips, so a press and release without a move also gives a
    // start and an end.
    if (resizing === before.resizing) return;
    if (resizing) this.props.onDragStart?.(secondaryPaneSize);
    else this.props.onDragEnd?.(secondaryPaneSize, secondaryPaneSize);
  }

  override render(): ReactNode {
    const { customClassName, vertical, percentage, primaryIndex, children } = this.props;
    const { secondaryPaneSize, resizing } = this.state;
    // `toArray` drops null, undefined and booleans, so a pane left out by a condition doesn't
    // count and no handle is drawn for it.
    const panes = Children.toArray(children).slice(0, 2);
    // A lone pane is always primary, whatever `primaryIndex` says, and so fills the layout.
    const primary = panes.length === 2 && primaryIndex === 1 ? 1 : 0;
    // Without children one empty pane is still drawn.
    const [first, second] = (panes.length > 0 ? panes : [null]).map((pane, index) => (
      <LayoutPane key={index} vertical={vertical} percentage={percentage} primary={index === primary} size={secondaryPaneSize}>
        {pane}
      </LayoutPane>
    ));
    const classNames = [vertical && 'app-sdk-splitter-layout-vertical', resizing && 'layout-changing'];
    return (
      <div ref={this.container} className={joinClassNames('app-sdk-splitter-layout', customClassName, ...classNames)}>
        {first}
        {second && (
          // biome-ignore lint/a11y/useSemanticElements: a line cannot hold the handle
          <div role="separator" className="app-sdk-layout-splitter">
            <div
              ref={this.handle}
              className="app-sdk-layout-splitter__inner"
              onPointerDown={this.onPress}
              onPointerMove={this.onMove}
              onPointerUp={this.onRelease}
              onPointerCancel={this.onRelease}
              onDoubleClick={this.onDoubleClick}
            />
          </div>
        )}
        {second}
      </div>
    );
  }

  private readonly onPress = (event: PointerEvent): void => {
    if (event.button !== 0) return;
    event.preventDefault();
    event.currentTarget.setPointerCapture(event.pointerId); // moves arrive over embedded pages too
    getSelection()?.removeAllRanges();
    this.setState({ resizing: true });
  };

  private readonly onMove = ({ clientX, clientY }: PointerEvent): void => {
    // Moves also arrive when the pointer merely passes over the handle.
    if (!this.state.resizing) return;
    // Half the handle is taken off so that its middle follows the pointer: at 500 with a handle of
    // 4 it starts at 498.
    this.setSecondaryPaneSize(this.getSizeAt((this.props.vertical ? clientY : clientX) - this.getHandleSize() / 2));
  };

  private readonly onRelease = (): void => this.setState({ resizing: false });

  private readonly onDoubleClick = (): void => {
    // A double click switches between two sizes: with a default of 30 it gives 45, and the next
    // one 30 again.
    if (this.isReset()) this.setSecondaryPaneSize(Math.floor(this.getResetSize() * 1.5));
    else this.reset();
  };

  /**
   * Percentages follow the layout by themselves. Pixels don't, so the handle's present position
   * goes through the same calculation as in a drag, with the new size of the layout. Being a
   * field, the function is the same one when the listener is removed.
   */
  private readonly keepMinimumSizes = (): void => {
    if (this.props.percentage || !this.handle.current) return;
    this.setSecondaryPaneSize(this.getSizeAt(this.measure(this.handle.current).start));
  };

  private getResetSize(): number {
    // A default of 0 counts as none and gives way to the minimum size.
    return this.props.secondaryDefaultSize || this.props.secondaryMinSize || 0;
  }

  /** The secondary pane's size with the start of the handle at the position. */
  private getSizeAt(position: number): number {
    const { start, size } = this.measure(this.container.current!);
    return getSecondaryPaneSize(position - start, size, this.getHandleSize(), this.props);
  }

  private getHandleSize(): number {
    return this.handle.current ? this.measure(this.handle.current).size : assumedHandleSize;
  }

  /**
   * Start and length along the axis of the split, in viewport coordinates like `clientX` and
   * `clientY`, so the two can be subtracted from each other.
   */
  private measure(element: Element): { start: number; size: number } {
    const { left, top, width, height } = element.getBoundingClientRect();
    return this.props.vertical ? { start: top, size: height } : { start: left, size: width };
  }
}

interface PaneProps {
  vertical?: boolean;
  /** It takes the space that is left. */
  primary?: boolean;
  size?: number;
  percentage?: boolean;
  children?: ReactNode;
}

/**
 * The primary pane ignores `size` and gets no inline length; its class leaves the sizing to the
 * style sheet.
 */
export function LayoutPane({ vertical, primary, size = 0, percentage, children }: PaneProps) {
  const length = `${size}${percentage ? '%' : 'px'}`;
  return (
    <div
      className={joinClassNames('app-sdk-layout-pane', primary && 'app-sdk-layout-pane-primary')}
      style={primary ? undefined : { [vertical ? 'height' : 'width']: length }}
    >
      {children}
    </div>
  );
}
