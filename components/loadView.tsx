import { type ComponentType, useEffect, useState } from 'react';

/**
 * A component whose code is loaded when it is first drawn, with `Waiting` in its place until then. React's own `lazy` shows what it has
 * loaded only 300 ms after it began to wait, however fast that was.
 */
export function loadView<Props extends object>(
  load: () => Promise<ComponentType<Props>>,
  Waiting?: ComponentType<Props>,
): ComponentType<Props> & { load(): Promise<ComponentType<Props>> } {
  let loaded: ComponentType<Props> | null = null;
  const loadOnce = async () => {
    loaded ??= await load();
    return loaded;
  };
  function LoadedView(props: Props) {
    const [View, setView] = useState(() => loaded);
    useEffect(() => {
      if (View) return;
      loadOnce().then(
        (view) => setView(() => view),
        (error) =>
          setView(() => {
            throw error; // to the error boundary around the view
          }),
      );
    }, [View]);
    if (View) return <View {...props} />;
    return Waiting ? <Waiting {...props} /> : null;
  }
  return Object.assign(LoadedView, { load: loadOnce });
}

/** For a view that is opened again and again: the first time it opens as fast as the others. */
export function useLoadWhenIdle(load: () => Promise<unknown>): void {
  useEffect(() => {
    const whenIdle = requestIdleCallback(load);
    return () => cancelIdleCallback(whenIdle);
  }, [load]);
}
