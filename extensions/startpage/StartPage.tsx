/*
 * Renders the start page: links to commands, the recent items, two settings as checkboxes and, in
 * the right column, an optional component from another extension followed by further links. What
 * it shows is computed anew on each render from the registered commands, the settings and the
 * keybindings; the page keeps no state of its own. Clicks run commands and checkboxes write
 * straight to the settings, whose events the component listens to. The extra component is fetched
 * through a command, so that command has to be registered before the page is rendered.
 */
import './startPage.css';
import type { ComponentType } from 'react';
import { Checkbox } from '../../components/forms/Checkbox';
import { EditorContent, EditorFrame } from '../../components/frame/EditorFrame';
import { formatForSystem } from '../../components/menus/formatForSystem';
import { ProductTitle } from '../../components/panes/ProductTitle';
import { useEvent } from '../../components/useEvent';
import type { EditorRendererProps } from '../../workbench/editors/EditorDocument';
import type { Halvek } from '../../workbench/Halvek';
import { CommandLink } from './CommandLink';
import { RecentItems } from './RecentItems';

/**
 * A row is shown only while its command is registered. The command also serves as the React key,
 * so no two rows may share one.
 */
const startLinks: [icon: string, label: string, command: string][] = [
  ['mdi mdi-card-plus-outline', 'New BPMN diagram', 'bpmn.editor.newBpmnDocument'],
  ['mdi mdi-folder-open-outline', 'Open existing file ...', 'std.editor.openDocument'],
];

const switches: [label: string, setting: string][] = [
  ['Show start page on startup', 'startpage.open-on-startup-if-empty'],
  ['Restore previous session on startup', 'workbench.restoreAppFromPreviousSession'],
];

export function StartPage(props: EditorRendererProps) {
  const { quarrow } = props;
  const { commands, env, settings } = quarrow;
  // The checkboxes read their state from the settings during render and hold no copy, so the page
  // depends on these two events to follow a change, including one made by its own checkboxes.
  useEvent(settings, 'EVENT_SETTINGS_CHANGED');
  useEvent(settings, 'EVENT_SETTINGS_MERGED');
  // Null means that no extension has set a component, and the column then starts with its heading.
  // The capital letter matters: JSX would take a lowercase name for an HTML element.
  const ExtraRenderer = commands.executeCommand<ComponentType<EditorRendererProps> | null>('startpage.getExtraRenderer');
  return (
    <EditorFrame>
      <EditorContent>
        <div className="start-page">
          <ProductTitle productName={env.productName} releaseChannelName={env.releaseChannelName} />
          <p className="start-page__lead">An integrated development environment for process-oriented software development.</p>
          <div className="start-page__columns">
            <div>
              <h2>Start</h2>
              <ul>
                {startLinks
                  .filter(([, , command]) => commands.isRegistered(command))
                  .map(([icon, label, command]) => (
                    <li key={command}>
                      <CommandLink quarrow={quarrow} icon={icon} command={command}>
                        {label}
                      </CommandLink>
                    </li>
                  ))}
              </ul>
              <h2>Recent</h2>
              <RecentItems quarrow={quarrow} />
              <div className="start-page__options">
                {switches.map(([label, setting]) => (
                  <div key={setting}>
                    <Checkbox
                      quarrow={quarrow}
                      label={label}
                      checked={settings.get(setting) === true}
                      onChange={({ target }) => settings.set(setting, target.checked)}
                    />
                  </div>
                ))}
              </div>
            </div>
            <div>
              {ExtraRenderer && <ExtraRenderer {...props} />}
              <h2>Advanced Usage</h2>
              {listAdvancedLinks(quarrow).map(({ header, text, command, commandArgs }) => (
                <button
                  key={header}
                  type="button"
                  className="start-page__link"
                  onClick={(event) => commands.getClickHandler()(command, commandArgs)(event)}
                >
                  <strong>{header}</strong>
                  <span>{text}</span>
                </button>
              ))}
            </div>
          </div>
        </div>
      </EditorContent>
    </EditorFrame>
  );
}

function listAdvancedLinks({ commands, env, keybindings, settings }: Halvek) {
  const website = settings.get<string>('std.links.website');
  const keystroke = formatForSystem(keybindings.getFormattedKeystrokeForCommand('std.quickJump.showCommands') ?? '', env.isMac);
  // The texts are built before anything is filtered, so the one with the host must survive a bad
  // website: URL.parse gives null instead of throwing, and the optional chaining gets past it. A
  // setting such as 'docs' has no scheme, can't be parsed, and its entry is dropped below.
  const links = [
    {
      header: 'Color Theme',
      text: `Make ${env.productName} your own by choosing your color theme ...`,
      command: 'std.workbench.chooseTheme',
    },
    {
      header: 'Find and run commands',
      text: `Become a Power User using the command search (${keystroke})`,
      command: 'std.quickJump.showCommands',
    },
    {
      header: 'Would you like to know more?',
      text: `Visit ${URL.parse(website)?.host} for extensive documentation and tutorials!`,
      command: 'std.shell.openUrlInBrowser',
      commandArgs: [website],
      isLeftOut: !URL.canParse(website),
    },
  ];
  // Entries without isLeftOut have undefined there, which counts as not left out.
  return links.filter(({ command, isLeftOut }) => !isLeftOut && commands.isRegistered(command));
}
