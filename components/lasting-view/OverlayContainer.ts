import { createContext } from 'react';

/** Where the boxes of a document lie that would be cut off at its edge. They come and go with its view. */
export const OverlayContainer = createContext<HTMLElement | null>(null);
