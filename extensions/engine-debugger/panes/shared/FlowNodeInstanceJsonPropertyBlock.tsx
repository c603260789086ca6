import type { ComponentProps } from 'react';
import { TextBlock } from '../../../engine-core/shared/panes/TextBlock';
import type { OpenableText } from '../../../engine-core/shared/panes/TextButtons';
import { describeText, type TextOwner } from './openableTexts';

interface Props extends Omit<ComponentProps<typeof TextBlock>, 'text'> {
  owner: TextOwner;
  propertyName: string;
  value: unknown;
  language?: OpenableText['language'];
}

/** One of several values in a pane. */
export function FlowNodeInstanceJsonPropertyBlock({ owner, propertyName, value, language, ...props }: Props) {
  return <TextBlock {...props} text={describeText(owner, propertyName, value ?? '', { language })} />;
}
