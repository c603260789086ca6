/*
 * Turns a field into a React element: it picks the component by type, checks that React can draw
 * it and gives it a reference if it can take one. The references stay in the caller's map, where
 * the values that components offer can be read later.
 */
import { createElement, isValidElement, type ReactNode, type RefObject } from 'react';
import { warn } from '../warn';
import { DynamicUiFieldComponents } from './DynamicUiFieldComponents';
import type { DynamicUiFormField, DynamicUiFormFieldComponent, DynamicUiFormFieldReference } from './DynamicUiFormField';

/** What the components of the fields offer, by field id. */
export type References = Map<string, RefObject<DynamicUiFormFieldReference | null>>;

/** Draws a field with the component of its type; the host's own components go first. */
export function drawField(
  formField: DynamicUiFormField,
  state: unknown,
  references: References,
  customComponents: Record<string, DynamicUiFormFieldComponent> = {},
): ReactNode {
  const components: Record<string, DynamicUiFormFieldComponent> = { ...DynamicUiFieldComponents, ...customComponents };
  const { id, type } = formField;
  // `hasOwn` keeps a type such as "toString" from finding an inherited function. An unknown type
  // is drawn by the "custom" component, which the host may have replaced.
  const component = (Object.hasOwn(components, type) && components[type]) || components.custom;
  if (!isComponent(component)) {
    const field = JSON.stringify(formField, null, 2);
    warn('DynamicUi', `The given field component is not a valid element type.\n${field}\n${component}\nRendering 'null' as fallback`);
    return null;
  }
  const fieldProps = { key: id, formField, state };
  if (takesReference(component)) {
    // The same object is used in every render; a new one each time would make React detach and
    // attach the reference again.
    if (!references.has(id)) references.set(id, { current: null });
    return createElement(component, { ...fieldProps, ref: references.get(id) } as typeof fieldProps);
  }
  // Two parameters suggest a function that expects a reference without `forwardRef`; it is drawn
  // without one.
  if (component.length === 2) {
    const { name, displayName = '' } = component;
    warn(
      'DynamicUi',
      `Function components cannot be given references.\nFormField ID: ${id}\nFormField Type: ${type}\nComponent Name: ${name} ${displayName}`,
    );
  }
  return createElement(component, fieldProps);
}

function isComponent(value: unknown): value is DynamicUiFormFieldComponent {
  // `memo`, `lazy` and `forwardRef` give objects with `$$typeof`. Finished elements have it too,
  // but are no components.
  const isWrapped = typeof value === 'object' && value !== null && '$$typeof' in value && !isValidElement(value);
  return typeof value === 'function' || typeof value === 'string' || isWrapped;
}

/** Classes and what `forwardRef` gives. */
function takesReference(component: DynamicUiFormFieldComponent): boolean {
  // Arrow functions have no `prototype`, hence the optional access.
  const { $$typeof, prototype } = component as { $$typeof?: symbol; prototype?: { isReactComponent?: object } };
  return $$typeof === Symbol.for('react.forward_ref') || Boolean(prototype?.isReactComponent);
}
