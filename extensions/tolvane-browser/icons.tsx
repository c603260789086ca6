/*
 * Maps the icon names used by the engine views to what is drawn for them: a string of CSS classes,
 * or a ready React element. Names that must look alike share one constant. The stylesheet is
 * imported for its effect alone and comes along with the table.
 */
import './tolvaneBrowser.css';
import { Mark } from '../../components/Mark';
import type { IconValue } from '../../workbench/icons/IconMediator';

/**
 * One element can serve several names, since React elements are immutable and each place that
 * renders it gets its own instance.
 */
const engineMark = <Mark name="engine-line" />;
const authorityMark = <Mark name="authority-line" />;
/**
 * `listConnections.ts` writes the class strings of these three icons out again for its tree
 * entries. A new icon has to be changed there as well, or tree and tab will differ.
 */
const processModels = 'fal fa-folders';
const processInstances = 'far fa-list';
const cyclicTimers = 'far fa-history fa-flip-horizontal';
/**
 * Two icons laid over each other, which a single class string could not express.
 */
const tableOptions = (
  <span className="stacked-icon">
    <i className="far fa-table" />
    <i className="stacked-icon__detail far fa-cog" />
  </span>
);

/**
 * The names are the contract with the rest of the workbench: they are looked up as plain strings,
 * so renaming one here breaks its users without a type error. `engine-open` and `engine-closed`
 * belong together, as the tree entry of an online engine names both in one pattern.
 */
export const icons: Record<string, IconValue> = {
  authorityLogoUnstyled: authorityMark,
  engineLogo: <Mark name="engine" size="100%" />,
  engineLogoUnstyled: engineMark,
  tolvaneIcon: <Mark name="product" />,
  'tolvaneBrowser/activity-bar-icon': <Mark name="engine-line" size={20} />,
  'tolvaneBrowser/tree/engine-open': 'fad fa-clouds treeview__icon--fa-tree-open',
  'tolvaneBrowser/tree/engine-closed': 'fad fa-clouds treeview__icon--fa-tree-closed',
  'tolvaneBrowser/tree/engine-unreachable': 'fad fa-thunderstorm icon-red',
  'tolvaneBrowser/tree/engine-unconnected': 'fad fa-clouds icon-grey',
  'tolvaneBrowser/tree/engine-overview': engineMark,
  'tolvaneBrowser/tree/authority': authorityMark,
  'tolvaneBrowser/user-list/add-user': 'far fa-user-plus',
  'tolvaneBrowser/landing-page/user-selection': 'far fa-user',
  'tolvaneBrowser/document-type/process-model-list': processModels,
  'tolvaneBrowser/document-type/process-instance-list': processInstances,
  'tolvaneBrowser/document-type/cyclic-timers-list': cyclicTimers,
  'tolvaneBrowser/document-type/authority': authorityMark,
  'tolvaneBrowser/editor-tab/process-model-list': processModels,
  'tolvaneBrowser/editor-tab/process-instance-list': processInstances,
  'tolvaneBrowser/document/process-model-list/HeroIcon': processModels,
  'tolvaneBrowser/document/process-instance-list/HeroIcon': processInstances,
  'tolvaneBrowser/document/cyclic-timers-list/HeroIcon': cyclicTimers,
  'tolvaneBrowser/process-instance/state/running': 'far fa-play',
  'tolvaneBrowser/process-instance/state/finished': 'fad fa-check-circle',
  'tolvaneBrowser/process-instance/state/terminated': 'far fa-times-octagon',
  'tolvaneBrowser/process-instance/state/error': 'far fa-bug',
  'tolvaneBrowser/cyclic-timers-list': 'far fa-timer',
  'tolvaneBrowser/process-instance-list/table-options': tableOptions,
  'tolvaneBrowser/process-model-list/table-options': tableOptions,
  'tolvaneBrowser/cyclic-timers-list/table-options': tableOptions,
};
