import { type ComponentProps, useEffect, useRef } from 'react';

interface Props extends ComponentProps<'div'> {
  /** Marks the child to keep visible. */
  elementClassName: string;
}

/** Scrolls just far enough, after every drawing but the first, to show the marked child. */
export function ScrollIntoViewContainer({ elementClassName, ...attributes }: Props) {
  const box = useRef<HTMLDivElement>(null);
  const isDrawn = useRef(false);
  useEffect(() => {
    const element = isDrawn.current && box.current?.getElementsByClassName(elementClassName)[0];
    if (element) element.scrollIntoView({ block: 'nearest', inline: 'nearest', container: 'nearest' } as ScrollIntoViewOptions);
    isDrawn.current = true;
  });
  return <div ref={box} {...attributes} style={{ position: 'relative' }} />;
}
