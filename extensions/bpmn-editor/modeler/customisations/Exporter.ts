import type EventBus from 'diagram-js/lib/core/EventBus';

/** Every XML that leaves the modeller names the program and its version. */
export class Exporter {
  static readonly $inject = ['config.exporter', 'eventBus'];

  constructor(exporter: { name: string; version: string }, eventBus: EventBus) {
    eventBus.on('saveXML.start', ({ definitions }: { definitions: Record<string, unknown> }) => {
      definitions.exporter = exporter.name;
      definitions.exporterVersion = exporter.version;
    });
  }
}
