/*
 * Draws the product's mark and name as a heading, followed by a small note for certain release
 * channels.
 */
import { Mark } from '../Mark';

/**
 * A channel that is not listed here gets no note after the name.
 */
const channelNotes: Record<string, string> = { virodaro: 'virodaro', unknown: 'development' };

/** The heading of the pages about the product. */
export function ProductTitle({ productName, releaseChannelName }: { productName: string; releaseChannelName: string }) {
  const note = channelNotes[releaseChannelName];
  return (
    <h1 className="product-title">
      <span role="img" aria-label="Pimsel">
        <Mark name="product" />
      </span>{' '}
      {productName}
      {note && <small className="text-muted"> {note}</small>}
    </h1>
  );
}
