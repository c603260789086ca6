import { test } from 'vitest';
import { path, script } from '../engine/diagrams';
import { node } from '../process-model/parseDiagram';
import { debug } from './debug';

const userTask = (id: string) => node('userTask', id);

test('the diagram follows the process without asking, through a lost connection and to a readable error', async () => {
  const { engine, finish, shows, waitFor } = await debug(
    `${node('startEvent', 'Start')}${userTask('Check')}${userTask('Pay')}${script('Book', 'budget.limit')}
    ${node('endEvent', 'End')}${path('Start -> Check -> Pay -> Book -> End')}`,
  );
  await shows({ Start: 'finished', Check: 'suspended' });
  await finish('Check');
  await shows({ Start: 'finished', Check: 'finished', Pay: 'suspended' });

  const allowConnections = engine.refuseConnections();
  await waitFor(`document.querySelector('.editor__hint')?.innerText.includes('Attempting to reconnect')`);
  allowConnections();
  await waitFor(`!document.querySelector('.editor__hint')`);
  await finish('Pay');
  await shows({ Start: 'finished', Check: 'finished', Pay: 'finished', Book: 'error' });
  await waitFor(`document.querySelector('.editor-title .state-badge--error')?.title.includes('budget is not defined')`);
});
