import { type ComponentProps, type KeyboardEvent, type ReactNode, useId, useRef, useState } from 'react';

/** The label is drawn, the text is what typing filters by. */
export interface SuggestionOption {
  label: ReactNode;
  value: string;
  filterText?: string;
}

export interface Suggest {
  options: SuggestionOption[];
  /** Each time the list opens. */
  onOpen?(): void;
}

interface SuggestionList {
  inputProps: ComponentProps<'input'>;
  open(): void;
  close(): void;
  /** Whether the key was meant for the list. */
  takeKey(event: KeyboardEvent<HTMLInputElement>): boolean;
  element: ReactNode;
}

const steps: Record<string, number> = { ArrowDown: 1, ArrowUp: -1 };

/** The list below a text field. It offers what holds the typed text, and that text itself; only Enter and a click choose. */
export function useSuggestionList(
  suggest: Suggest | undefined,
  typed: string | null,
  text: string,
  onChoose: (text: string) => void,
): SuggestionList {
  const listId = useId();
  const input = useRef<HTMLInputElement>(null);
  const [isOpen, setIsOpen] = useState(false);
  /** Null until an arrow key was pressed. */
  const [markedIndex, setMarkedIndex] = useState<number | null>(null);

  const options = (suggest?.options ?? []).filter((option) => !typed || getFilterText(option).toLowerCase().includes(typed.toLowerCase()));
  if (typed) options.unshift({ label: `Use "${typed}" ...`, value: typed });
  const marked = markedIndex ?? (typed ? 0 : options.findIndex(({ value }) => value === text));

  const open = () => {
    setMarkedIndex(null);
    if (isOpen || !suggest) return;
    setIsOpen(true);
    suggest.onOpen?.();
  };
  const close = () => setIsOpen(false);
  const choose = (option: SuggestionOption) => {
    close();
    onChoose(option.value);
  };

  return {
    open,
    close,
    takeKey(event) {
      const step = steps[event.key];
      if (!suggest) return false;
      if (step) {
        event.preventDefault();
        if (isOpen && options.length > 0) setMarkedIndex((Math.max(marked, step > 0 ? -1 : 0) + step + options.length) % options.length);
        else open();
        return true;
      }
      if (event.key !== 'Enter') return false;
      close();
      if (!isOpen || markedIndex === null) return false;
      event.preventDefault();
      choose(options[marked]!);
      return true;
    },
    inputProps: suggest
      ? {
          ref: input,
          role: 'combobox',
          autoComplete: 'off',
          'aria-autocomplete': 'list',
          'aria-expanded': isOpen,
          'aria-controls': listId,
          'aria-activedescendant': isOpen && marked >= 0 ? `${listId}-${marked}` : undefined,
          onClick: open,
        }
      : {},
    element: isOpen && options.length > 0 && (
      <div
        ref={(list) => list?.showPopover({ source: input.current! })}
        id={listId}
        className="select__menu select__menu--suggestions"
        role="listbox"
        popover="manual"
        tabIndex={-1} // or Tab leads into a list that scrolls
        onMouseDown={(event) => event.preventDefault()} // the field keeps the focus
      >
        {options.map((option, index) => (
          // biome-ignore lint/a11y/useKeyWithClickEvents: the keys go to the field
          // biome-ignore lint/a11y/useFocusableInteractive: the field names the marked one
          <div
            key={index}
            ref={(element) => void (index === marked && element?.scrollIntoView({ block: 'nearest' }))}
            id={`${listId}-${index}`}
            role="option"
            aria-selected={index === marked}
            className={index === marked ? 'select__option select__option--is-focused' : 'select__option'}
            data-test-option-value={option.value}
            onClick={() => choose(option)}
          >
            {option.label}
          </div>
        ))}
      </div>
    ),
  };
}

const getFilterText = ({ filterText, label, value }: SuggestionOption) => filterText ?? (typeof label === 'string' ? label : value);
