import { type ReactNode, useEffect, useRef } from 'react';

interface Props {
  className?: string;
  tabIndex?: number;
  /** Marks the child to keep visible. */
  elementClassName: string;
  children?: ReactNode;
}

/** Scrolls just far enough, after every drawing but the first, to show the marked child. */
export function ScrollIntoViewContainer({ className, tabIndex, elementClassName, children }: Props) {
  const box = useRef<HTMLDivElement>(null);
  const isDrawn = useRef(false);
  useEffect(() => {
    const element = isDrawn.current && box.current?.getElementsByClassName(elementClassName)[0];
    if (element) element.scrollIntoView({ block: 'nearest', inline: 'nearest', container: 'nearest' } as ScrollIntoViewOptions);
    isDrawn.current = true;
  });
  return (
    <div ref={box} className={className} tabIndex={tabIndex} style={{ position: 'relative' }}>
      {children}
    </div>
  );
}
