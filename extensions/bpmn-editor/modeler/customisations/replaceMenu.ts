import type { Element } from 'bpmn-js/lib/model/Types';
import type PopupMenu from 'diagram-js/lib/features/popup-menu/PopupMenu';
import type PopupMenuProvider from 'diagram-js/lib/features/popup-menu/PopupMenuProvider';
import type { PopupMenuEntries, PopupMenuEntry, PopupMenuHeaderEntry } from 'diagram-js/lib/features/popup-menu/PopupMenuProvider';

type Target = Element | Element[];
type Toggles = Record<string, PopupMenuHeaderEntry>;

const startEvents = /^((message|timer|signal|error) )?start event( \(non-interrupting\))?$/;
/** The kit's labels, in lower case, of what the engine runs. */
const supportedEntries = [
  startEvents,
  /^((message|signal|error|terminate|escalation) )?end event$/,
  /^((message|timer|signal|error|conditional|escalation) )?boundary event( \(non-interrupting\))?$/,
  /^((message|link|signal|escalation) )?intermediate throw event$/,
  /^((message|link|signal|timer|conditional) )?intermediate catch event$/,
  /^((user|manual|receive|send|script|service|business rule) )?task$/,
  /^(exclusive|parallel|inclusive|event-based) gateway$/,
  /^(call activity|data object reference|(sequence|conditional|default) flow)$/,
  /^(event )?sub-process|pool\/participant/,
];
const supportedToggles = [
  'loop',
  'parallel multi-instance',
  'sequential multi-instance',
  'collection',
  'participant multiplicity',
  'toggle non-interrupting',
];

/** Narrows the menu in which an element becomes another one, until the user asks for all elements. */
export class CustomPopupProvider implements PopupMenuProvider {
  static readonly $inject = ['popupMenu'];

  private showUnsupportedElements = false;

  constructor(private readonly popupMenu: PopupMenu) {
    popupMenu.registerProvider('bpmn-replace', this);
  }

  setShowUnsupportedElements(show: boolean): void {
    this.showUnsupportedElements = show;
    if (this.popupMenu.isOpen()) this.popupMenu.refresh();
  }

  getPopupMenuEntries(target: Target) {
    const patterns = startsEventSubprocess(target) ? [startEvents] : supportedEntries;
    return (entries: PopupMenuEntries): PopupMenuEntries =>
      withSearch(this.filter(entries, ({ label }: PopupMenuEntry) => patterns.some((pattern) => pattern.test(label?.toLowerCase() ?? ''))));
  }

  getPopupMenuHeaderEntries(target: Target) {
    return (entries: Toggles): Toggles =>
      this.filter(
        entries,
        ({ title }: PopupMenuHeaderEntry) => !waitsForGateway(target) && supportedToggles.includes(title?.toLowerCase() ?? ''),
      );
  }

  private filter<Entry>(entries: Record<string, Entry>, isSupported: (entry: Entry) => boolean): Record<string, Entry> {
    if (this.showUnsupportedElements) return entries;
    return Object.fromEntries(Object.entries(entries).filter(([, entry]) => isSupported(entry)));
  }
}

/**
 * The kit lets the user type what to look for from six entries on. In a shorter menu it would ignore the letters, and Enter would take the
 * first entry. These here count, but are never shown.
 */
function withSearch(entries: PopupMenuEntries): PopupMenuEntries {
  const count = Object.keys(entries).length;
  if (count < 2) return entries;
  const hidden: PopupMenuEntry = { rank: -1, searchable: false, action() {} };
  return { ...entries, ...Object.fromEntries(Array.from({ length: Math.max(6 - count, 0) }, (_, index) => [`hidden-${index}`, hidden])) };
}

/** As another event it would leave a sub-process that nothing can start. */
function startsEventSubprocess(target: Target): boolean {
  const { type, businessObject } = target as Element;
  return type === 'bpmn:StartEvent' && Boolean(businessObject.$parent?.triggeredByEvent);
}

/** What follows an event-based gateway happens once: the engine does not repeat it. */
function waitsForGateway(target: Target): boolean {
  const { type, incoming = [] } = target as unknown as { type?: string; incoming?: { source?: { type: string } }[] };
  return type === 'bpmn:ReceiveTask' && incoming.some(({ source }) => source?.type === 'bpmn:EventBasedGateway');
}
