import './customProperties.css';
import { Checkbox } from '../../../components/forms/Checkbox';
import { FormInput } from '../../../components/forms/FormInput';
import { useEvent } from '../../../components/useEvent';
import type { PaneFormProps, PaneForms } from './shared/PaneForm';

const setting = 'bpmn.showInternalCustomProperties';

export const forms: PaneForms = { PropertiesCustomAttributes: CustomProperties };

/** Those that have a pane of their own are internal. */
function CustomProperties({ quarrow, model, element }: PaneFormProps) {
  const { commands, settings } = quarrow;
  useEvent(settings, 'EVENT_SETTINGS_CHANGED');
  const showsInternal = settings.get<boolean>(setting);
  const internalNames = commands.executeCommand<string[]>('bpmn.customProperties.getInternalPropertiesByBpmnElementType', [element.type]);
  const rows = [...(element.customProperties ?? []), { name: '', value: '' }];
  return (
    <>
      <div className="custom-properties">
        {rows.map(
          ({ name, value }, index) =>
            (showsInternal || !internalNames.includes(name)) && (
              <div key={index} className="custom-properties__row">
                <FormInput
                  className="form-control"
                  placeholder="Name"
                  value={name}
                  onCommit={(text) => model.elements.setCustomPropertyName(element.id, index, text)}
                />
                <FormInput
                  className="form-control"
                  placeholder="Value"
                  value={value}
                  onCommit={(text) => model.elements.setCustomPropertyValue(element.id, index, text)}
                />
              </div>
            ),
        )}
      </div>
      <Checkbox
        quarrow={quarrow}
        label="Show internal custom properties"
        checked={showsInternal}
        onChange={() => settings.set(setting, !showsInternal)}
      />
    </>
  );
}
