/*
 * Compares the configuration in use for an authority with the present default and, where they
 * differ and the authority can handle the newer one, lets the user decide in a dialog. Cheap local
 * checks come first, then the question to the authority, then the dialog. Each early exit hands
 * back the configuration that was passed in, so the caller can go on signing in. Settings are
 * written only after the dialog has closed with an answer other than cancelling.
 */
import { escapeMarkdown } from '../../base/escapeMarkdown';
import type { Halvek } from '../../workbench/Halvek';
import {
  type AuthorityConfiguration,
  authorityConfigurationSetting,
  getDefaultAuthorityConfiguration,
} from '../../workbench/user-logins/authorityConfiguration';
import { expectJsonObject, readTypedJson } from './shared/typedJson';

const dontAskSetting = 'tolvaneBrowser.dontAskForAuthorityConfigurationMigration.clientIdAndResponseTypeMigration';

/**
 * Asks whether an authority that could do more than its configuration says shall get the present default. Gives the configuration to sign in
 * with; null when the user cancels.
 */
export async function offerAuthorityConfigurationMigration(
  { dialog, settings, userLogins }: Halvek,
  engineName: string,
  authority: string,
  effective: AuthorityConfiguration,
): Promise<AuthorityConfiguration | null> {
  const newest = getDefaultAuthorityConfiguration(settings);
  // Only these two fields decide. A configuration that differs from the default in something else,
  // but has the same clientId and responseType, counts as current and raises no question.
  const isCurrent = effective.clientId === newest.clientId && effective.responseType === newest.responseType;
  if (isCurrent || settings.get(dontAskSetting)) return effective;
  // Awaited only when the local checks have not settled the matter, so that a sign-in with a
  // current configuration does not wait for this answer.
  if (!(await userLogins.authoritySupportsClientWithRefreshToken(authority))) return effective;

  // The check of the edited JSON is applied to "save" alone. Text that is no JSON object must not
  // keep the user from cancelling or keeping the current configuration.
  const expectObject = expectJsonObject('diff');
  const { response, formData } = await dialog.open(
    {
      type: 'custom',
      title: 'Migrate OAuth Configuration',
      content: [
        {
          type: 'markdown',
          text: `The default OAuth configuration provided by the Quarrow has been updated. The Authority [${escapeMarkdown(authority)}](<${new URL(authority).href}>) (configured by Engine **${escapeMarkdown(engineName)}**) supports the new configuration.`,
        },
        {
          type: 'text',
          text: 'Do you want to migrate the configuration to the new default configuration? It improves the login functionalities, especially the automatic renewal',
        },
        {
          type: 'diff',
          id: 'diff',
          label: 'Differences between current and new default configuration',
          hint: 'Edit the configuration on the right if necessary',
          focus: true,
          beforeValue: JSON.stringify(effective, null, 2),
          afterValue: JSON.stringify(newest, null, 2),
        },
        { type: 'checkbox', id: 'asDefault', label: 'Set as new default configuration for new Authorities', checked: true },
        { type: 'checkbox', id: 'dontShowAgain', label: "Don't ask again for this Authority", checked: false },
      ],
      actions: [
        { response: 'cancel', label: 'Cancel', cancel: true },
        { response: 'keep', label: 'Keep the current' },
        { response: 'save', label: 'Save', default: true },
      ],
    },
    (result) => (result.response === 'save' ? expectObject(result) : { closeDialog: true }),
  );
  // Whatever is neither "keep" nor "save" counts as cancelled. It returns before any setting is
  // touched, so a ticked checkbox has no effect then.
  if (response !== 'keep' && response !== 'save') return null;
  if (formData?.dontShowAgain) settings.set(dontAskSetting, true);
  if (response === 'keep') return effective;

  // What the user edited on the right side wins; the untouched default steps in when the form
  // yields nothing for the diff.
  const chosen = ((await readTypedJson(formData, 'diff')) ?? newest) as AuthorityConfiguration;
  // With asDefault ticked, the same configuration is stored twice, under the authority's address
  // and under "*"; without it, only under the address.
  settings.add(authorityConfigurationSetting, { [authority]: chosen, ...(formData?.asDefault ? { '*': chosen } : {}) });
  return chosen;
}
