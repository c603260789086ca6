/*
 * Lets the user colour one or more diagram elements from a select that joins fixed presets, the
 * pairs saved in the settings and a custom entry. The current colours are read from the document
 * model on each render, and a choice is written back through `elements.setColor` for all the given
 * ids at once. When the common colour matches no listed pair, two inputs appear that change the
 * border or the fill, and a button hands the pair to the command that adds a custom colour. The
 * inputs hold back their reports, so that dragging in the picker does not write to the model at
 * each movement.
 */
import './elementColorPicker.css';
import { type CSSProperties, useRef, useState } from 'react';
import { PaneProperty } from '../../../components/forms/PaneProperty';
import { useEvent } from '../../../components/useEvent';
import type { Halvek } from '../../../workbench/Halvek';
import type { ElementColors } from '../document/BpmnDocumentElementAccess';
import type { BpmnDocumentModel } from '../document/BpmnDocumentModel';
import { type BpmnElementColor, presetColors } from '../shared/elementColors';

interface Props {
  quarrow: Halvek;
  model: BpmnDocumentModel;
  elementIds: string[];
}

/**
 * Compares both halves by value. Null, undefined and an object without halves count as equal,
 * which is how an uncoloured element matches the 'No Color' entry.
 */
const isSame = (color?: ElementColors | null, other?: ElementColors | null) =>
  color?.backgroundColor === other?.backgroundColor && color?.borderColor === other?.borderColor;

/** Gives elements one of the known pairs of colours, or a pair of their own. */
export function ElementColorPicker({ quarrow, model: { elements }, elementIds }: Props) {
  useEvent(quarrow.settings, 'EVENT_SETTINGS_CHANGED'); // the saved colours
  const [color, ...otherColors] = elementIds.map((id) => elements.getColor(id));
  // A single element is not mixed, nor is an empty list, because there is nothing to compare with
  // the first colour.
  const isMixed = otherColors.some((other) => !isSame(color, other));
  const savedColors = quarrow.settings.get<BpmnElementColor[] | null>('bpmn.customColors') ?? [];
  // The order carries meaning, as the index becomes the option's value. With 6 presets and 2 saved
  // colours, 0 is no colour, 1 to 6 are presets, 7 and 8 are saved, and 9 is custom. The label
  // rendering and `onChange` rely on these ranges.
  const colors: BpmnElementColor[] = [{ label: 'No Color' }, ...presetColors, ...savedColors, { label: 'Custom Color' }];
  const options = colors.map(({ label }, index) => ({ label, value: String(index) }));
  // The first match wins. The custom entry has no halves either, so an uncoloured element would
  // match it too if 'No Color' did not come first.
  const known = colors.findIndex((other) => isSame(color, other));
  const custom = colors.length - 1;
  const shown = known < 0 ? custom : known;
  const setColor = (newColor: ElementColors | null) => elements.setColor(elementIds, newColor);
  /** The other half may have changed since this was drawn. */
  const setHalf = (half: ElementColors) => setColor({ ...elements.getColor(elementIds[0]!), ...half });
  return (
    <>
      <PaneProperty
        type="select"
        label="Element Color"
        placeholder="Multiple Colors"
        options={options}
        value={isMixed ? null : options[shown]}
        formatOptionLabel={({ label, value }) => (
          <span className="element-color">
            <Swatch color={Number(value) === custom && shown === custom ? color : colors[Number(value)]} />
            {Number(value) > presetColors.length && Number(value) < custom ? <em>{label}</em> : label}
          </span>
        )}
        onChange={(option) => {
          const index = Number((option as { value: string }).value);
          // A random pair will hardly equal a listed one, so the element then shows as custom and
          // the inputs open. Choosing the entry again rolls a new pair.
          if (index === custom) setColor({ backgroundColor: createRandomColor(), borderColor: createRandomColor() });
          else setColor(index === 0 ? null : colors[index]!);
        }}
      />
      {!isMixed && shown === custom && (
        <div className="element-color__inputs">
          <ColorInput label="Border" value={color?.borderColor} onChange={(borderColor) => setHalf({ borderColor })} />
          <ColorInput label="Fill" value={color?.backgroundColor} onChange={(backgroundColor) => setHalf({ backgroundColor })} />
          <button
            type="button"
            className="pane-header__icon"
            title="Save custom color"
            onClick={(event) => quarrow.commands.getClickHandler()('bpmn.editor.addCustomColor', [color])(event)}
          >
            <i className="mdi mdi-floppy" />
          </button>
        </div>
      )}
    </>
  );
}

/**
 * The cast is needed because `CSSProperties` does not know custom properties such as `--fill`.
 */
function Swatch({ color }: { color?: ElementColors | null }) {
  return (
    <span className="element-color__swatch" style={{ '--fill': color?.backgroundColor, '--border': color?.borderColor } as CSSProperties} />
  );
}

/** Reports when the user pauses: the platform's picker tells every movement. */
function ColorInput({ label, value = '', onChange }: { label: string; value?: string; onChange(color: string): void }) {
  const [color, setColor] = useState(value);
  // Remembers which value from the owner was last taken over. Comparing with it, and not with
  // `color`, keeps a movement that is not reported yet from being reset at the next render.
  const [ownerValue, setOwnerValue] = useState(value);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  if (value !== ownerValue) {
    setOwnerValue(value);
    setColor(value);
  }
  return (
    <label>
      {label}
      <input
        type="color"
        value={color}
        onChange={({ currentTarget }) => {
          const newColor = currentTarget.value;
          setColor(newColor);
          // Each movement restarts the wait. Movements at 0, 100 and 250 ms lead to one report at
          // 450 ms, with the last colour.
          clearTimeout(timer.current);
          timer.current = setTimeout(() => onChange(newColor), 200); // also when the input is gone by then
        }}
      />
    </label>
  );
}

const createRandomColor = (): string => {
  // Ranges from 0 to 0xffffff. The padding keeps six digits, which a colour input requires: 255
  // becomes 'ff' and then '#0000ff'.
  const number = Math.floor(Math.random() * 0x1000000);
  return `#${number.toString(16).padStart(6, '0')}`;
};
