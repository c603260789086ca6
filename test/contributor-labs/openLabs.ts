/*
 * Builds the window that the gallery's tests share, with two extensions served from memory in
 * place of packages on disk. What the window stores goes through the given slots, so a second call
 * with the same map acts as a restart.
 */
import { Icon } from '../../components/frame/Icon';
import * as contributorLabs from '../../extensions/contributor-labs';
import * as std from '../../extensions/std';
import { createTestHalvek } from '../workbench/createTestHalvek';

/** A window with the standard extension and the gallery. */
export async function openLabs(slots = new Map<string, string>()) {
  const { halvek } = createTestHalvek({
    slots,
    restoreFromLastSession: true,
    packagedExtensions: { './std/index': async () => std, './contributor-labs/index': async () => contributorLabs },
  });
  halvek.icons.setComponent(Icon);
  await halvek.initialize(async () => {
    // One after the other, so that std is there before the gallery is asked for.
    for (const name of ['std', 'contributor-labs']) await halvek.extensions.requirePackagedExtension(name);
  });
  return halvek;
}
