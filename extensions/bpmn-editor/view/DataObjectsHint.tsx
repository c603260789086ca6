import type { Halvek } from '../../../workbench/Halvek';
import { getDataObjectDetailLevel } from '../shared/dataObjectDetailLevels';

/** Data objects that are missing on the canvas are not missing in the process. */
export function DataObjectsHint({ quarrow }: { quarrow: Halvek }) {
  const { hiddenTypes, label } = getDataObjectDetailLevel(quarrow.settings.get('bpmn.dataObjectDetailLevel'));
  if (hiddenTypes.length === 0) return null;
  return (
    <div className="bpmn-document__hint" title={`Data Object visibility level is set to '${label}'`}>
      <i className="far fa-eye-slash" />
    </div>
  );
}
