import type { Element } from 'bpmn-js/lib/model/Types';
import type EventBus from 'diagram-js/lib/core/EventBus';
import type Connect from 'diagram-js/lib/features/connect/Connect';
import type GlobalConnect from 'diagram-js/lib/features/global-connect/GlobalConnect';
import type ToolManager from 'diagram-js/lib/features/tool-manager/ToolManager';
import type { Point } from 'diagram-js/lib/util/Types';

interface Click extends Point {
  context: { startTarget: Element };
}

const beforeTheKit = 1500;

/**
 * After a click with the connect tool, the connection begins when the pointer leaves the element. For the kit it does so in any case: here not
 * when the tool was put away meanwhile, by Escape, for another tool or for a name.
 */
export class ConnectTool {
  static readonly $inject = ['connect', 'eventBus', 'globalConnect', 'toolManager'];

  constructor(connect: Connect, eventBus: EventBus, globalConnect: GlobalConnect, toolManager: ToolManager) {
    const putAway = () => toolManager.setActive(null);
    eventBus.on('directEditing.activate', putAway);
    eventBus.on('global-connect.ended', beforeTheKit, ({ x, y, context: { startTarget: element } }: Click) => {
      if (!globalConnect.canStartConnect(element)) return undefined;
      const begin = () => {
        putAway();
        if (element.parent) connect.start(null as never, element, { x, y });
      };
      eventBus.once('element.out', begin);
      eventBus.once('tool-manager.update', () => eventBus.off('element.out', begin));
      return false;
    });
  }
}
