/*
 * Answers whether an engine has a feature by comparing the version it reported with the versions
 * required for it. Each field is a function that ends in engineVersionMatches, which looks the
 * engine up in the list that a subclass supplies. No answer is cached, so it follows that list as
 * it is at the moment of the call.
 */
import { AbstractEmitter } from '../../base/AbstractEmitter';
import { minimumMaintainedEngineVersion } from '../../engine-client/records/ApplicationInfo';
import type { EngineInfo } from './EngineInfo';
import { parseVersion, versionIsAtLeast } from './parseVersion';

type Gate = (engineUrl: string) => boolean;

/** What an engine can do, by its version. Of an engine that is neither connected nor an installation nothing is known. */
export abstract class EngineFeatureGates<Events extends Record<keyof Events, unknown[]>> extends AbstractEmitter<Events> {
  /**
   * These initialisers run before those of a subclass. That works because createGate only builds a
   * function: getConnectedEngines is not called until somebody asks a gate.
   */
  readonly connectedEngineIsSupported = this.createGate(minimumMaintainedEngineVersion);
  readonly engineSupportsRuntimeExpressionInErrorMessage = this.createGate('15.0.0');
  readonly engineSupportsUserMetadataStorage = this.createGate('15.0.0');
  readonly engineSupportsProcessModelUpdateForFailedInstances = this.createGate('15.0.0');
  readonly engineSupportsVersionTagForProcessModels = this.createGate('15.0.0');
  readonly engineSupportsTriggeringReceiveTasks = this.createGate('16.0.0');
  readonly engineSupportsBusinessRuleTasks = this.createGate('16.0.0');
  readonly engineSupportsBoundaryFinishedEvents = this.createGate('16.0.3');
  readonly engineSupportsUntypedTaskApi = this.createGate('17.0.0');
  readonly engineSupportsLoadedExtensionsList = this.createGate('18.0.0');
  readonly engineSupportsVersionsInProcessInstanceQuery = this.createGate('18.0.0');
  readonly engineSupportsReworkedSubProcesses = this.createGate('19.0.0');
  readonly engineSupportsManualTimerTriggering = this.createGate('19.0.0');
  readonly engineSupportsSingletonProcesses = this.createGate('19.0.0');
  readonly engineSupportsExplicitQueryCountEnabling = this.createGate('19.1.0');
  readonly engineSupportsCustomCorrelationidsForApiRequests = this.createGate('19.2.0', '18.6.0');
  readonly engineSupportsRetryingInParallelBranches = this.createGate('20.0.0');
  readonly engineSupportsCallActivityCustomCorrelationId = this.createGate('20.0.0');
  readonly engineSupportsRetryAtMultiInstanceFlowNode = this.createGate('20.0.0');

  abstract getConnectedEngines(): EngineInfo[];

  /**
   * False means too old or unknown: an entry without a version, as before the engine was first
   * reached, closes every gate. The url has to be spelled exactly as in the list.
   */
  engineVersionMatches(engineUrl: string, requiredVersion: string): boolean {
    const version = this.getConnectedEngines().find(({ url }) => url === engineUrl)?.version;
    return version !== undefined && versionIsAtLeast(parseVersion(version), parseVersion(requiredVersion));
  }

  /**
   * One match is enough, and an empty list of versions gives false.
   */
  engineVersionMatchesOneOf(engineUrl: string, requiredVersions: string[]): boolean {
    return requiredVersions.some((version) => this.engineVersionMatches(engineUrl, version));
  }

  /** Open from any of these versions on. */
  private createGate(...requiredVersions: string[]): Gate {
    // An arrow function keeps its `this`, so a gate can be handed on as a plain callback.
    return (engineUrl) => this.engineVersionMatchesOneOf(engineUrl, requiredVersions);
  }
}
