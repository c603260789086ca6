/*
 * Holds the options of the sample dialogs: a list of examples, a dialog made of links and the
 * first of a queue. Actions and content that recur are shared constants. The values are plain
 * strings, booleans, arrays and objects without functions, so they can be written as JSON and read
 * back without loss.
 */
import type { DialogAction, DialogContentObject, DialogOptions } from '../../../workbench/dialogs/DialogOptions';

/**
 * One array shared by several dialogs, so changing it in place would alter all of them.
 */
const gotIt: DialogAction[] = [{ label: 'Got it!', response: 'close', default: true }];
/**
 * Ends in a colon and therefore has to stand before the content it announces.
 */
const deployed: DialogContentObject = { type: 'text', text: 'Something has been deployed successfully:' };

/**
 * Only the label of the first button varies; the responses stay "cancel" and "submit", so code
 * that reads them need not know the label. Each call gives a new array.
 */
const submitOrCancel = (cancelLabel: string): DialogAction[] => [
  { label: cancelLabel, response: 'cancel', cancel: true },
  { label: 'Submit request', response: 'submit', default: true },
];

/**
 * Has no `actions`: every way out is a link in the content with a response of its own. It is
 * exported separately and is also the last of the examples below, as the same object, so a change
 * shows in both places.
 */
export const linkDialog: DialogOptions = {
  title: 'Deployed!',
  content: [
    deployed,
    { type: 'response_link', label: 'Open some view', icon: 'far fa-window-alt', response: 'open-some-view' },
    {
      type: 'response_link',
      label: 'Share this url with your friends!',
      sublabel: 'Please be careful with whom you share data.',
      icon: 'far fa-globe',
      response: 'share-an-url',
    },
    { type: 'response_link', label: 'or close this case ...', icon: 'far fa-arrow-right', response: 'close' },
  ],
};

/**
 * Covers the forms the options may take: content as a string or a list, actions as objects or as a
 * bare string such as "okay". One sentence with asterisks appears as a content string, as text and
 * as markdown, so the three can be compared. Input ids recur between dialogs but differ within
 * one, where they tell the fields apart. Where position forms an example's id, append new entries
 * at the end to keep the earlier ids.
 */
export const dialogExamples: DialogOptions[] = [
  { title: 'Unexpected error!', content: 'The editor has *crashed*.', actions: submitOrCancel('Cancel') },
  {
    title: 'Open URL',
    content: [{ type: 'text_input', id: 'url', placeholder: 'Please enter a URL, e.g. https://example.org/orders', focus: true }],
    actions: gotIt,
  },
  {
    title: 'Published!',
    content: [
      deployed,
      {
        type: 'text_input',
        id: 'url',
        value: 'http://localhost:8000/share/4711',
        readonly: true,
        hint: 'Share this url with your friends!',
      },
    ],
    actions: gotIt,
  },
  {
    title: 'Unexpected error!',
    content: [
      { type: 'text', text: 'Unfortunately, there has been a major error and the editor has crashed.' },
      { type: 'section', text: 'Next steps' },
      { type: 'text', text: 'We want you to see that we care, which is why we want to ask the following questions:' },
      { type: 'text_input', id: 'general_advice', label: 'What should we do?', placeholder: '(optional)' },
      {
        type: 'text_input',
        id: 'additional_information',
        label: 'Anything else you want to tell us?',
        placeholder: '(optional)',
        multiline: true,
      },
      { type: 'divider' },
      { type: 'text', text: 'Text below the divider' },
    ],
    actions: submitOrCancel('cancel'),
  },
  { title: 'Unexpected error!', content: [{ type: 'text', text: 'The editor has *crashed*.' }], actions: ['okay'] },
  { title: 'Unexpected error!', content: [{ type: 'markdown', text: 'The editor has *crashed*.' }], actions: ['okay'] },
  {
    title: 'Update available',
    content: 'Do you want to continue the thing you are doing?',
    actions: [
      { label: 'No', response: 'no' },
      { label: 'Yes', response: 'yes', default: true },
    ],
  },
  {
    title: 'Unsaved changes',
    content: 'Do you want to save your changes before closing the document?',
    actions: [
      { label: 'Cancel', response: 'cancel', cancel: true },
      { label: "Don't save and close", response: 'no' },
      { label: 'Save and close', response: 'yes', default: true },
    ],
  },
  linkDialog,
];

/**
 * Only the first of the 3 dialogs its text announces; the others have to come from whoever opens
 * it, and the number in the text must agree with them.
 */
export const firstQueuedDialog: DialogOptions = {
  title: 'Open URL',
  content: [
    { type: 'text', text: 'This is the first of 3 dialogs that will be queued.' },
    { type: 'text_input', id: 'url', placeholder: 'Please enter a string, e.g. Hello World!', focus: true },
  ],
  actions: gotIt,
};
