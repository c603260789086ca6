import { type ComponentType, lazy, type ReactNode, Suspense, useSyncExternalStore } from 'react';

/** A component that is loaded when it is first drawn, and never on a server. Its place stays empty until then. */
export function loadInBrowser<Props extends object>(load: () => Promise<ComponentType<Props>>): ComponentType<Props> {
  const View: ComponentType<Props> = lazy(async () => ({ default: await load() }));
  return (props) => (
    <BrowserOnly>
      <View {...props} />
    </BrowserOnly>
  );
}

const subscribe = () => () => {};

function BrowserOnly({ children }: { children: ReactNode }) {
  const isBrowser = useSyncExternalStore(
    subscribe,
    () => true,
    () => false,
  );
  return isBrowser && <Suspense>{children}</Suspense>;
}
