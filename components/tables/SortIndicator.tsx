import type { Halvek } from '../../workbench/Halvek';

export enum SortDirection {
  Ascending = 'ASC',
  Descending = 'DESC',
}

interface Props {
  quarrow: Halvek;
  columnName: string;
  currentSortProperty?: string | null;
  currentSortDirection?: SortDirection | null;
}

/** The arrow in the header of the column by which a list is sorted. */
export function SortIndicator({ quarrow, columnName, currentSortProperty, currentSortDirection }: Props) {
  if (!currentSortProperty || currentSortProperty !== columnName) return null;
  const Icon = quarrow.icons.getComponent();
  return (
    <span className="table__column-sort">
      <Icon id={currentSortDirection === SortDirection.Ascending ? 'fas fa-sort-up' : 'fas fa-sort-down'} />
    </span>
  );
}
