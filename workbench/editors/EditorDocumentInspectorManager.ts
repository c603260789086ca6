/*
 * Keeps React components for inspector panes under string keys. A key can be registered once: a
 * second registration throws and leaves the first in place, and looking up an unknown key throws
 * as well.
 */
import type { ComponentType } from 'react';
import type { PaneProps } from '../panes/PaneProvider';

export class EditorDocumentInspectorManager {
  private readonly inspectors = new Map<string, ComponentType<PaneProps>>();

  register(key: string, inspector: ComponentType<PaneProps>): void {
    if (this.inspectors.has(key)) throw new Error(`An inspector with the given id already exists: ${key}`);
    this.inspectors.set(key, inspector);
  }

  getById(key: string): ComponentType<PaneProps> {
    const inspector = this.inspectors.get(key);
    if (!inspector) throw new Error(`Could not find an inspector with this key: ${key}`);
    return inspector;
  }
}
