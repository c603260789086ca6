import type { Filter } from './queries';

/** One value of a data object. */
export interface DataObjectInstance {
  dataObjectId: string;
  processInstanceId: string;
  /** The execution that wrote it. */
  flowNodeInstanceId: string;
  value: unknown;
  createdAt: Date;
  updatedAt: Date;
}

export type DataObjectInstanceQuery = Filter<'dataObjectId' | 'processInstanceId' | 'flowNodeInstanceId'>;
