import { type RefCallback, useCallback } from 'react';
import type { LastingView } from './LastingView';

/** For the place of a document: shows its view there, which is created when the document is shown first. */
export function useLastingView<Model extends { view: LastingView | null }>(
  model: Model | Error | null,
  createView: (model: Model) => LastingView,
): RefCallback<HTMLElement> {
  // biome-ignore lint/correctness/useExhaustiveDependencies: the view lasts as long as the model
  return useCallback(
    (place) => {
      if (!place || !model || model instanceof Error) return;
      model.view ??= createView(model);
      return model.view.showIn(place);
    },
    [model],
  );
}
