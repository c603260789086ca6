/** What all select controls of the window share: their look comes from the style sheet, and their list may leave a scrolling pane. */
export const selectStyle = {
  unstyled: true,
  className: 'select',
  classNamePrefix: 'select',
  menuPortalTarget: globalThis.document?.body, // extensions are also loaded where nothing is drawn
  menuPlacement: 'auto',
  tabSelectsValue: false,
  styles: {
    control: (base: object) => ({ ...base, minHeight: 'var(--control)', outline: undefined }),
    menuPortal: (base: object) => ({ ...base, zIndex: 'var(--layer-menu)' }),
  },
} as const;
