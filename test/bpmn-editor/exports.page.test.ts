/*
 * Runs a picture export from end to end with scripted answers to the dialogs, checks size and
 * first pixel of the result, then exports again after a change.
 */
import { expect, test } from 'vitest';
import { buildDiagram } from './diagrams';
import { openDiagram } from './openDiagram';

test('a diagram is exported as a picture on white ground, and once more without a question', async () => {
  const { halvek, files, move } = await openDiagram(buildDiagram().replace('Pack', 'Prüfung'));
  const answers = [{ response: 'png' }, { formData: { filename: '/w/out.png' } }];
  const questions: unknown[] = [];
  halvek.dialog.on('EVENT_OPEN_DIALOG', ({ options, responseCallbackFn }) => {
    questions.push(options);
    // Once both answers are used up, shift gives undefined, which spreads to nothing.
    responseCallbackFn({ wasCancelled: false, ...answers.shift() });
  });
  await halvek.commands.executeCommand('std.editor.showExportDialog.bpmn');
  expect(questions[1]).toMatchObject({ defaultPath: '/w/order.png' });

  const picture = await createImageBitmap(new Blob([files.texts.get('/w/out.png') as BlobPart]));
  // With -1 digits the diagonal may be off by less than 5, so values between 4246 and 4256 pass.
  expect(Math.hypot(picture.width, picture.height)).toBeCloseTo(4251, -1);
  const context = new OffscreenCanvas(picture.width, picture.height).getContext('2d')!;
  context.drawImage(picture, 0, 0);
  expect([...context.getImageData(0, 0, 1, 1).data]).toEqual([255, 255, 255, 255]);

  const first = files.texts.get('/w/out.png');
  move('Task_2');
  await halvek.commands.executeCommand('std.editor.reexportFile.bpmn');
  expect(files.texts.get('/w/out.png')).not.toEqual(first);
  // Still two, as the second export asked nothing and wrote to the same path.
  expect(questions).toHaveLength(2);
});
