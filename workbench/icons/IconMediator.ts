import type { ComponentType, ReactElement } from 'react';

/** Class names of an icon sheet, or a drawing. */
export type IconValue = string | ReactElement;

/** Draws the icon of an id; an id that is not registered is taken for class names. */
export type IconComponent = ComponentType<{ id: string }> & { registerIcon(id: string, value: IconValue): void };

/** Holds the component that draws every icon of the window. */
export class IconMediator {
  private component: IconComponent | null = null;

  getComponent(): IconComponent {
    if (!this.component) throw new Error('`iconComponent` is not set.');
    return this.component;
  }

  registerIcons(icons: Record<string, IconValue>): void {
    const component = this.getComponent();
    for (const [id, value] of Object.entries(icons)) component.registerIcon(id, value);
  }

  setComponent(component: IconComponent): void {
    if (this.component) throw new Error('`iconComponent` is already set.');
    this.component = component;
  }
}
