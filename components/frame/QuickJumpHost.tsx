/*
 * Shows the quick jump list while its service says that it is visible, and hands what the user
 * types or picks back to that service. The entries, the prompt and the selection come from the
 * service with each drawing; the only state kept here is a count of the lists shown.
 */
import { useEffect, useMemo, useRef, useState } from 'react';
import type { Halvek } from '../../workbench/Halvek';
import type { QuickJumpEntry } from '../../workbench/views/QuickJumpView';
import { QuickJumpRenderer } from '../quick-jump/QuickJumpRenderer';
import { useEvent } from '../useEvent';
import { useReturnFocus } from './useReturnFocus';

export function QuickJumpHost({ quarrow }: { quarrow: Halvek }) {
  const { quickJump } = quarrow;
  useEvent(quickJump, 'EVENT_QUICK_JUMP_ENTRIES_CHANGED');
  const { visible, isLoading, prompt, initialInputValue, filteredEntries, selectedIndex } = quickJump.getViewData();
  const host = useRef<HTMLDivElement>(null);

  // an entry may open another list: that one starts with an empty input of its own
  const [showCount, setShowCount] = useState(0);
  // The count is the key of the renderer, so a show event builds it anew even when a list is
  // already visible, and the focus effect runs again for the new input.
  useEffect(() => {
    const subscription = quickJump.on('EVENT_QUICK_JUMP_SHOW', () => setShowCount((count) => count + 1));
    return () => subscription.dispose();
  }, [quickJump]);
  useReturnFocus(quarrow, quickJump, 'EVENT_QUICK_JUMP_SHOW', visible);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the new input of every list gets the focus
  useEffect(() => {
    if (visible) host.current?.querySelector('input')?.focus();
  }, [visible, showCount]);

  // One object for as long as the service is the same, so that the renderer gets the same
  // functions with each drawing.
  const callbacks = useMemo(
    () => ({
      setQuery: (query: string) => quickJump.setQuery(query),
      onBlur: () => quickJump.hideWithDelay(),
      openEntryAndClose: (entry: QuickJumpEntry) => quickJump.openEntryAndClose(entry),
    }),
    [quickJump],
  );

  // Must stay below the hooks: they have to run while nothing is visible too, or the first show
  // event would find no listener.
  if (!visible) return null;
  return (
    <div ref={host} className="quick-jump-host std-quick-jump kbm-quick-jump">
      <QuickJumpRenderer
        key={showCount}
        prompt={prompt}
        initialInputValue={initialInputValue}
        entries={filteredEntries}
        selectedIndex={selectedIndex}
        isLoading={isLoading}
        iconComponent={quarrow.icons.getComponent()}
        {...callbacks}
      />
    </div>
  );
}
