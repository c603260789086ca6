/** Id → class names of the icon sheet. */
export const icons: Record<string, string> = {
  'std/help': 'far fa-question-circle',
  'std/dots-horizontal': 'far fa-ellipsis-v fa-rotate-90',
  'std/dots-vertical': 'far fa-ellipsis-v',
  'std/menu/checked': 'mdi mdi-check-bold',

  'std/menubar/hamburger': 'far fa-bars',
  'std/menubar/startpage': 'far fa-home-alt',
  'std/menubar/open': 'mdi mdi-folder-open-outline',
  'std/menubar/open-file': 'mdi mdi-file-upload-outline',
  'std/menubar/save': 'mdi mdi-floppy mdi-rotate-180',
  'std/menubar/halvek_title': 'fad fa-user-astronaut',
  'std/menubar/help': 'far fa-question-circle',

  'std/activity_bar/files': 'far fa-files',
  'std/activity_bar/search': 'far fa-search',
  'std/activity_bar/experimental': 'fad fa-flask-potion',
  'std/activity_bar/settings': 'far fa-cog',

  'std/editor-tab/controls/dots': 'far fa-ellipsis-v',
  'std/editor-tab/controls/splitview': 'far fa-columns',

  'std/status-bar/inspectdocument': 'fas fa-file-search',
  'std/status-bar/notifications': 'fas fa-bell',
  'std/status-bar/contributor-mode': 'fad fa-copyright statusbar__icon-contributor-mode',
  'std/notification/closed': 'mdi mdi-window-close',

  'std/tree/twistie-open': 'fas fa-caret-right treeview__icon--fa-caret-open',
  'std/tree/twistie-closed': 'fal fa-caret-right treeview__icon--fa-caret-closed',
  'std/tree/folder-open': 'fad fa-folder-open treeview__icon--fa-folder',
  'std/tree/folder-closed': 'fad fa-folder treeview__icon--fa-folder',
  'std/tree/project-open': 'fad fa-folder-tree treeview__icon--fa-tree-open',
  'std/tree/project-closed': 'fad fa-folder-tree treeview__icon--fa-tree-closed',
  'std/tree/loading': 'fad fa-spinner fa-pulse',
  'std/tree/file': 'fad fa-file treeview__icon--fa-file',
  'std/tree/properties': 'fad fa-tools treeview__icon--fa-properties',
  'std/tree/settings': 'fad fa-user-secret treeview__icon--fa-settings',
  'std/tree/deploy-targets': 'fad fa-server treeview__icon--fa-deploy_targets',

  'std/inspector/document/default/fragment': 'fad fa-brackets-curly treeview__icon--fa-brackets-curly',
};
