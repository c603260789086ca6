import { BpmnType } from '../../../engine-client/process-model/enumerations';
import { viewModelClasses } from '../../../engine-client/process-model/view-models/viewModelClasses';

/** Declares what the engine gives to scripts as a flow node, in TypeScript for the code editor. */
export const flowNodeViewModels = [
  `type BpmnType = ${Object.values(BpmnType)
    .map((type) => JSON.stringify(type))
    .join(' | ')};`,
  ...Object.entries(viewModelClasses).map(([name, { base, members }]) => {
    const lines = Object.entries(members).map(([member, [type]]) => `  ${member}${type};\n`);
    return `interface ${name}${base ? ` extends ${base}` : ''} {\n${lines.join('')}}`;
  }),
].join('\n');

/** Ids and names come from the diagram: they may neither end the comment nor bring links of their own. */
export const escapeForComment = (text: string): string => text.replace(/\s+/g, ' ').replace(/[!-/:-@[-`{-~]/g, '\\$&');
