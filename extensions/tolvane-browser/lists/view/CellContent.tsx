import type { Column } from '../EngineList';
import type { EngineRow } from '../EngineListModel';
import { isDateFormat } from '../formats';
import { StateBadge } from './StateBadge';

/** Longer texts would make a column that is as wide as its content wider than the window. */
const longText = 60;

interface Props {
  column: Column;
  row: EngineRow;
  /** The first cell of a row says that it is switched off. */
  isDisabled?: boolean;
}

export function CellContent({ column, row, isDisabled }: Props) {
  const { text } = readCell(column, row);
  return (
    <>
      {text === null ? (
        <span className="engine-list__nothing">–</span>
      ) : column.key === 'state' ? (
        <StateBadge state={text} />
      ) : isDateFormat(column.format) ? (
        <DateText text={text} />
      ) : text.length > longText ? (
        <div className="engine-list__long-text">{text}</div>
      ) : (
        text
      )}
      {isDisabled && <StateBadge state="disabled" />}
    </>
  );
}

/** Loses its seconds and then its time in a narrow column: a date that is cut anywhere else reads as another one. */
function DateText({ text }: { text: string }) {
  const [, beginning, seconds] = /^(.*?)(:\d\d)?$/.exec(text)!;
  return (
    <div className="engine-list__date">
      {beginning}
      <wbr />
      {seconds}
    </div>
  );
}

export function readCell({ key, format }: Column, row: EngineRow): { text: string | null; tooltip?: string } {
  const content = format(row[key as keyof EngineRow], row);
  return typeof content === 'object' && content ? content : { text: content };
}
