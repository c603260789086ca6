/*
 * Holds the processes of an engine's deployed diagrams as one flat list of rows. query fetches
 * everything in one request and turns each process into a row; from then on a change of filters or
 * order only passes through arrange, without a new request. The loaded rows also answer which
 * processes share a diagram, which the commands ask before they remove something.
 */
import type { EngineClient } from '../../../../engine-client/EngineClient';
import type { QueryOptions } from '../../../../engine-client/records/queries';
import type { DocumentMetadata } from '../../../../workbench/editors/EditorDocument';
import type { Halvek } from '../../../../workbench/Halvek';
import { EngineListModel, type LoadedRows } from '../EngineListModel';
import { filterProcessModels, sortProcessModels } from './filterProcessModels';
import { type FlattenedProcessModel, processModelList } from './processModelList';

/** All process models of an engine. They are few: filters and order work on what was loaded, without asking the engine again. */
export class EditorDocumentProcessModelList extends EngineListModel<FlattenedProcessModel> {
  constructor(uri: string, metadata: DocumentMetadata, halvek: Halvek) {
    super(processModelList, uri, metadata, halvek, ['processModelName', 'ASC']);
  }

  /**
   * Neither step changes its input, so the loaded rows keep the engine's order, on which the
   * sorting falls back for equal values.
   */
  protected override arrange(rows: FlattenedProcessModel[]): FlattenedProcessModel[] {
    const { filters, filterUsesPartialMatching, sortBy, sortDir } = this;
    const shown = filterProcessModels(rows, filters, filterUsesPartialMatching);
    return sortProcessModels(shown, sortBy as keyof FlattenedProcessModel, sortDir);
  }

  /** Those that would be removed together with these, because the same diagrams hold them. */
  findOthersInSameDiagrams(processModels: FlattenedProcessModel[]): FlattenedProcessModel[] {
    // Searches the loaded rows, not the filtered ones, so a process that a filter hides is found
    // too. If diagram D holds A and B, then [A] gives [B], and [A, B] gives nothing.
    const definitionIds = new Set(processModels.map(({ processDefinitionId }) => processDefinitionId));
    const ids = new Set(processModels.map(({ processModelId }) => processModelId));
    return this.loaded.rows.filter((row) => definitionIds.has(row.processDefinitionId) && !ids.has(row.processModelId));
  }

  protected override async updateRows(): Promise<void> {
    this.showRows();
  }

  protected override async query(
    { processDefinitions }: EngineClient,
    { identity, signal }: QueryOptions,
  ): Promise<LoadedRows<FlattenedProcessModel>> {
    const answer = await processDefinitions.getAll({ identity, signal, includeCount: false });
    // A diagram with two processes gives two rows with the same definition id and deployment data,
    // one without processes gives none. Properties are texts: only 'true' makes a singleton, and
    // missing properties count as false.
    const rows = answer.processDefinitions.flatMap(({ processDefinitionId, deployedAt, deployedByUserId, processModels }) =>
      processModels.map(({ processModelId, processModelName = '', isExecutable, version = '', customProperties }) => ({
        processModelId,
        processModelName,
        processDefinitionId,
        isExecutable,
        isSingleton: customProperties?.['engine.isSingleton'] === 'true',
        version,
        deployedAt,
        deployedByUserId,
      })),
    );
    return { rows };
  }
}
