/*
 * Maps string keys to the React components that render editors. Registering a taken key throws and
 * keeps the first component; looking up an unknown key throws too, so callers need not handle
 * undefined.
 */
import type { ComponentType } from 'react';
import type { EditorRendererProps } from './EditorDocument';

export class EditorDocumentRendererManager {
  private readonly renderers = new Map<string, ComponentType<EditorRendererProps>>();

  register(key: string, renderer: ComponentType<EditorRendererProps>): void {
    if (this.renderers.has(key)) throw new Error(`There is already a renderer registered with this key: ${key}`);
    this.renderers.set(key, renderer);
  }

  getById(key: string): ComponentType<EditorRendererProps> {
    const renderer = this.renderers.get(key);
    if (!renderer) throw new Error(`Could not find a renderer with this key: ${key}`);
    return renderer;
  }
}
