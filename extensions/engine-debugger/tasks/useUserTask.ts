/*
 * Keeps a React component supplied with the current state of one user task. It queries the task at
 * once, then again whenever the engine announces a change in its process instance, connects, or
 * gets another active user. Errors become part of the returned state instead of being thrown, and
 * unmounting or changed ids end all subscriptions.
 */
import { useEffect, useState } from 'react';
import { DisposableStore } from '../../../base/DisposableStore';
import type { FlowNodeInstance } from '../../../engine-client/records/FlowNodeInstance';
import type { Halvek } from '../../../workbench/Halvek';
import { askEngineQuietly } from '../../engine-core/shared/askEngine';
import { EngineAnnouncements } from '../../engine-core/shared/EngineAnnouncements';

/**
 * Plain strings, so they can travel in the URI of a tab and serve one by one as effect
 * dependencies, where a new object with equal ids would restart the effect.
 */
export interface UserTaskIds {
  engineUrl: string;
  processInstanceId: string;
  flowNodeInstanceId: string;
}

/** One that has ended waits again once its process instance is retried. */
const changes = ['onUserTaskWaiting', 'onActivityFinished', 'onActivityCanceled', 'onActivityError', 'onProcessTerminated'] as const;

/** The task as the engine has it now, why there is none, or null until either is known. */
export function useUserTask(quarrow: Halvek, ids: UserTaskIds): FlowNodeInstance | Error | null {
  const { engineUrl, processInstanceId, flowNodeInstanceId } = ids;
  const [task, setTask] = useState<FlowNodeInstance | Error | null>(null);
  useEffect(() => {
    const { engines } = quarrow;
    const subscriptions = new DisposableStore();
    const load = async () => {
      // An error replaces null or an earlier error, but not a task already shown. An answer that
      // arrives after the cleanup is dropped.
      const found = await findTask(quarrow, engineUrl, flowNodeInstanceId).catch((error: Error) => error);
      // without the connection a form stays
      if (!subscriptions.isDisposed) setTask((shown) => (found instanceof Error && shown && !(shown instanceof Error) ? shown : found));
    };
    // Compares the process instance, not the task, so a change at a neighbouring task also causes
    // a query.
    const announcements = new EngineAnnouncements(engines, engineUrl, [...changes], (_method, message) => {
      if (message.processInstanceId === processInstanceId) void load();
    });
    // Engine events arrive for all engines, hence the comparison. A change of user matters too,
    // because the query is made with an identity.
    const follow = (url: string) => {
      if (url !== engineUrl) return;
      void announcements.follow();
      void load();
    };
    subscriptions.add({ dispose: () => announcements.stop() });
    subscriptions.add(engines.on('EVENT_ENGINE_CONNECTION_CONNECTED', ({ url }) => follow(url)));
    subscriptions.add(engines.on('EVENT_ENGINE_ACTIVE_USER_CHANGED', (change) => follow(change.engineUrl)));
    follow(engineUrl);
    return () => subscriptions.dispose();
  }, [quarrow, engineUrl, processInstanceId, flowNodeInstanceId]);
  return task;
}

/**
 * An empty result is turned into an error, so the caller has a single path for a missing task and
 * a failed request.
 */
async function findTask(quarrow: Halvek, engineUrl: string, flowNodeInstanceId: string): Promise<FlowNodeInstance> {
  const { flowNodeInstances } = await askEngineQuietly(quarrow, engineUrl, (client, identity) =>
    client.flowNodeInstances.query({ flowNodeInstanceId }, { identity, includeCount: false }),
  );
  if (!flowNodeInstances[0]) throw new Error('The engine has no such task any more.');
  return flowNodeInstances[0];
}
