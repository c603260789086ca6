import { joinClassNames } from '../joinClassNames';

/** Tells on the diagram that an element has a documentation. */
export const DocumentationMarker = ({ showBackground }: { showBackground: boolean }) => (
  <svg
    className={joinClassNames('app-sdk-documentation-marker', showBackground && 'app-sdk-documentation-marker--with-background')}
    viewBox="0 0 16 16"
    aria-hidden="true"
  >
    <path d="M4 1.5h5.5L13 5v9.5H4zM9.5 1.5V5H13M6 8h5M6 11h5" />
  </svg>
);
