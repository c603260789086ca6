/*
 * Declares the filter fields for process models, grouped into one pane for the model and one for
 * its deployment. The keys have to be fields of FlattenedProcessModel, because filterProcessModels
 * looks up the row's value under the key of the filter. Version and singleton are also tied to the
 * support of their columns.
 */
import { between, type FilterPane, supportsColumn, text, yesOrNo } from '../panes/FilterField';

export const processModelFilterPanes: FilterPane[] = [
  {
    name: 'ProcessModelListFilterProcessModelPane',
    title: 'Process Model Filters',
    fields: [
      text('processModelName', 'Model Name'),
      text('processModelId', 'Model ID'),
      text('processDefinitionId', 'Definition ID'),
      { type: 'text', key: 'version', label: 'Version', isSupported: supportsColumn('version') },
      { type: 'choice', key: 'isExecutable', label: 'Executable', options: yesOrNo },
      { type: 'choice', key: 'isSingleton', label: 'Singleton', options: yesOrNo, isSupported: supportsColumn('isSingleton') },
    ],
  },
  {
    name: 'ProcessModelListFilterDeploymentPane',
    title: 'Deployment Filters',
    fields: [
      { type: 'caption', label: 'Deployed At' },
      ...between('deployedAt'),
      { type: 'divider' },
      text('deployedByUserId', 'Deployed by'),
    ],
  },
];
