import { deferError } from '../../base/deferError';
import type { Halvek } from '../Halvek';
import type { MenuItem, MenuItems } from './MenuItem';

type MenuBuilder = (...args: unknown[]) => MenuItems;

/** Builds menus whenever they are asked for. What fails on the way is reported and takes away no more than its own part. */
export class MenuManager {
  private readonly builders = new Map<string, MenuBuilder>();

  getMenu(menuId: string, args: unknown[] = []): MenuItems {
    return this.tryToBuild(this.getBuilder(menuId), args) ?? [];
  }

  registerMenu<Args extends unknown[]>(menuId: string, build: (...args: Args) => MenuItems): void {
    if (this.isMenuRegistered(menuId)) throw new Error(`Menu already registered: ${menuId}`);
    this.builders.set(menuId, build as MenuBuilder);
  }

  /** The modifier of a menu that is a promise gets the promise. */
  registerMenuModifier<Args extends unknown[], Items extends MenuItems = MenuItem[]>(
    menuId: string,
    modify: (items: Items, ...args: Args) => MenuItems,
  ): void {
    const build = this.getBuilder(menuId);
    this.builders.set(menuId, (...args) => {
      const items = this.tryToBuild(build, args);
      return items === null ? [] : (this.tryToBuild(modify as MenuBuilder, [items, ...args]) ?? items);
    });
  }

  isMenuRegistered(menuId: string): boolean {
    return this.builders.has(menuId);
  }

  /** For a form that shows a menu of its own all the time. Ours are built when they are opened. */
  async updateMenus(_halvek: Halvek): Promise<void> {}

  private getBuilder(menuId: string): MenuBuilder {
    const build = this.builders.get(menuId);
    if (!build) throw new Error(`Menu not registered: ${menuId}`);
    return build;
  }

  private tryToBuild(build: MenuBuilder, args: unknown[]): MenuItems | null {
    try {
      return build(...args);
    } catch (error) {
      deferError(error);
      return null;
    }
  }
}
