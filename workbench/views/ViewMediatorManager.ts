import { suggestClosestName } from '../../base/suggestClosestName';

/** The side of a view that commands and key bindings reach. */
export interface ViewMediator {
  /** Matches the root element of the view. */
  readonly domSelector: string;
  getViewData(): unknown;
}

/** Finds the mediator of a view by its id, or by an element inside the view. */
export class ViewMediatorManager {
  private readonly mediators = new Map<string, ViewMediator>();

  registerViewMediator<Mediator extends ViewMediator>(id: string, mediator: Mediator): Mediator {
    if (!id) throw new Error(`Can not register ViewMediator with an empty id: ${mediator.constructor.name}`);
    if (this.isRegistered(id)) throw new Error(`ViewMediator already registered: ${id}`);
    this.mediators.set(id, mediator);
    return mediator;
  }

  getByDomNode<Mediator extends ViewMediator>(
    mediatorClass: abstract new (...args: never[]) => Mediator,
    element: Element | null | undefined,
  ): Mediator {
    if (!element) throw new Error('Could not find ViewMediator by DOM node: no element given');
    const mediator = [...this.mediators.values()].find(({ domSelector }) => element.closest(domSelector));
    if (mediator) return mediator as Mediator;
    console.error(`Could not find ViewMediator '${mediatorClass.name}' by DOM node: `, element, this.mediators);
    throw new Error(`Could not find ViewMediator by DOM node: ${mediatorClass.name}`);
  }

  /** Whoever asks for an id knows the mediator's class. */
  getById<Mediator extends ViewMediator = ViewMediator>(id: string): Mediator {
    const mediator = this.mediators.get(id);
    if (mediator) return mediator as Mediator;
    const closest = suggestClosestName(id, [...this.mediators.keys()]);
    throw new Error(`ViewMediator '${id}' is not registered. Did you mean '${closest}'?`);
  }

  getOrRegisterById<Mediator extends ViewMediator>(id: string, create: () => Mediator): Mediator {
    return this.isRegistered(id) ? this.getById<Mediator>(id) : this.registerViewMediator(id, create());
  }

  isRegistered(id: string): boolean {
    return this.mediators.has(id);
  }

  /** Writes a view and its data to the console; the filter leaves out what only the view itself uses. */
  debug(id: string, filtered = true): void {
    const mediator = this.mediators.get(id);
    if (!mediator) {
      console.log('There is no ViewMediator registered with this id.');
      return;
    }
    console.log('==== LIVE OBJECT ===============================================');
    console.log('');
    console.log(mediator);
    console.log('');
    console.log(
      filtered
        ? `==== DATA (filtered, use \`halvek.views.debug('${id}', false)\` for unfiltered data)`
        : '==== DATA (unfiltered) ==========================================',
    );
    console.log('');
    const isLeftOut = (key: string) => filtered && /^(UNSAFE_|__)/.test(key);
    console.log(JSON.stringify(mediator.getViewData(), (key, value) => (isLeftOut(key) ? undefined : value), 2));
  }
}
