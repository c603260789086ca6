import type { ReactNode } from 'react';

interface Props {
  title: string;
  /** To the right of the title. */
  headerComponent?: ReactNode;
}

export const DynamicUiHeader = ({ title, headerComponent }: Props) => (
  <>
    <h3 id="headline-title">{title}</h3>
    {headerComponent}
  </>
);
