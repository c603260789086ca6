import type { FlowNode, FlowNodeBase } from '../../../../engine-client/process-model/flowNodes';

type KeyOf<Union> = Union extends unknown ? keyof Union : never;
type ValueOf<Union, Key> = Union extends unknown ? (Key extends keyof Union ? Union[Key] : never) : never;

/** A flow node with the fields of all kinds: the panes of a kind read those that it has. */
export type FlowNodeFields = FlowNodeBase & { [Key in Exclude<KeyOf<FlowNode>, keyof FlowNodeBase>]?: ValueOf<FlowNode, Key> };
