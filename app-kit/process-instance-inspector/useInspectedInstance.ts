import { isEqual } from 'es-toolkit';
import { useCallback, useEffect, useRef, useState } from 'react';
import { ProcessInstanceState } from '../../engine-client/records/ProcessInstance';
import { type InspectedInstance, loadInstance } from './inspectedInstance';

const refreshInterval = 1000;

/** Null until the process instance is there. What does not change stays the same object. */
export function useInspectedInstance(processInstanceId: string): [inspected: InspectedInstance | null, refresh: () => Promise<void>] {
  const [inspected, setInspected] = useState<InspectedInstance | null>(null);
  const isLoading = useRef(false);
  const refresh = useCallback(async () => {
    if (isLoading.current) return;
    isLoading.current = true;
    try {
      const loaded = await loadInstance(processInstanceId);
      if (loaded) setInspected((kept) => (isEqual(kept, loaded) ? kept : loaded));
    } finally {
      isLoading.current = false;
    }
  }, [processInstanceId]);

  useEffect(() => {
    // what has finished is asked for until nothing comes after it any more
    if (!inspected || inspected.processInstance.state === ProcessInstanceState.finished) return void refresh();
    const timer = setInterval(() => void refresh(), refreshInterval);
    return () => clearInterval(timer);
  }, [inspected, refresh]);
  return [inspected, refresh];
}
