import { once } from 'node:events';
import { mkdirSync, renameSync, rmSync, writeFileSync } from 'node:fs';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { join } from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import { startApp } from '../driver/startApp';
import type { RunningApp } from '../driver/startHost';
import { startSite } from '../shell/startSite';

test('a web page shows in a tab and goes on there after others, and its links that want a window of their own get a tab too', async () => {
  // Each page has its path as its title, so document.title tells which one is showing. Only /next
  // has the second link, which covers the page from 40% of its height down, so a click in the
  // middle hits it.
  const site = createServer((request, response) => {
    response.setHeader('Content-Type', 'text/html');
    response.end(
      `<title>${request.url}</title><input><a id="stay" href="/next" target="_top">next</a>
      ${request.url === '/next' ? '<a id="leave" href="/other" target="_blank" style="position: fixed; inset: 40% 0 0">other</a>' : ''}`,
    );
  }).listen(0, '127.0.0.1');
  onTestFinished(() => void site.close());
  await once(site, 'listening');
  const { port } = site.address() as AddressInfo;
  const address = `http://127.0.0.1:${port}`;
  const { driver, waitFor } = startApp();
  await waitFor('halvek.isInitialized');
  const getPages = `halvek.editors.getOpenEditorDocuments().flatMap(({ uri }) => uri.startsWith('webview+') ? [uri] : [])`;
  // JSON.stringify turns the script into a string literal inside the outer script, whatever quotes
  // it holds. Without a web view or during a navigation the result is undefined or null, which a
  // wait takes as not yet.
  const run = (script: string) => `document.querySelector('web-view')?.run(${JSON.stringify(script)}).catch(() => null)`;
  const open = (target: string) => driver.run(`halvek.commands.executeCommand('webview.openInWebview', [${target}])`);
  await expect(open('location.href')).rejects.toThrow('its own pages'); // a second workbench would take over what the first one saves
  await open(`'${address}/start'`);
  await waitFor(run(`document.title === '/start'`));
  await driver.run(run(`document.querySelector('#stay').click()`));
  await waitFor(run(`document.title === '/next'`));
  // The tab keeps the address it was opened with, although its page has gone on to /next.
  expect(await driver.run(getPages)).toEqual([`webview+${address}/start`]);
  // A reload would lose this text. Finding it again after the other tab is closed proves that the
  // covered page lived on.
  await driver.run(run(`document.querySelector('input').value = 'half a sentence'`));
  await driver.run(run(`document.querySelector('#leave').click()`)); // by a script it has no effect outside of the page
  await driver.click('.editor web-view');
  await waitFor(run(`document.title === '/other'`));
  expect(await driver.run(getPages)).toEqual([`webview+${address}/start`, `webview+${address}/other`]);
  await driver.click('web-view'); // its page has the focus now, and the window the keys all the same
  await driver.press('ctrl+w');
  await waitFor(run(`document.title === '/next' && document.querySelector('input').value === 'half a sentence'`));
  await driver.click('.webview [title=Back]');
  await waitFor(run(`document.title === '/start'`));
  // The closed tab must take its web view with it, so one is left.
  expect(await driver.run(`document.querySelectorAll('web-view').length`)).toBe(1);

  // close alone only refuses new connections. Those kept alive have to be cut too, or the reload
  // could still be answered.
  site.close().closeAllConnections();
  await driver.click('.webview [title=Reload]');
  // Chromium shows its own error page under this protocol, and the workbench has to put its
  // message there.
  await waitFor(run(`location.protocol === 'chrome-error:'`));
  await waitFor(`document.querySelector('.webview [role=status]')?.textContent === "The page can't be reached."`);
  // It must be the same port, since the reload goes to the old address and has to lead from the
  // error page back to /start.
  site.listen(port, '127.0.0.1');
  await driver.click('.webview [title=Reload]');
  await waitFor(run(`document.title === '/start'`));
});

test('letters, copies and Ctrl+W reach what the user was in last, whatever the pages beside it want', async () => {
  // While it lacks the focus, the page tries every 20 ms to get it, by focus and selection,
  // dialogs, a popover and the validation of a required field. The methods that open something
  // return undefined, so ?? goes on to close it again. On /two a press of the mouse is cancelled
  // and only the click sets the focus. A "w" blocks the page for half a second, which makes Ctrl+W
  // slow to come back from it.
  const site = await startSite((_, response) => {
    response.setHeader('Content-Type', 'text/html').end(`<textarea style="position: fixed; inset: 0"></textarea>
      <dialog><input></dialog><p popover><input autofocus></p><form><input required></form><script>
      const [text, dialog] = document.querySelectorAll('textarea, dialog');
      if (location.pathname === '/two') Object.assign(text, { onmousedown: (event) => event.preventDefault(), onclick: () => text.focus() });
      text.onkeydown = ({ key }) => { if (key === 'w') for (const end = Date.now() + 500; Date.now() < end; ); };
      const popover = document.querySelector('p');
      const wishes = [
        () => text.focus(), () => text.select(), () => dialog.showModal() ?? dialog.close(), () => dialog.show() ?? dialog.close(),
        () => popover.showPopover() ?? popover.hidePopover(), () => document.forms[0].reportValidity(), focus,
      ];
      setInterval(() => { if (!document.hasFocus()) for (const wish of wishes) wish(); }, 20);
    </script>`);
  });
  const app = startApp();
  const { driver, home, waitFor } = app;
  writeFileSync(join(home, 'notes.txt'), '');
  writeFileSync(join(home, 'report.pdf'), redPage);
  const files = `file://${home}/`;
  const pages = [`${site}/one`, `${site}/two`, `${site.replace('127.0.0.1', 'localhost')}/`]; // a click into one counts for the other of its site
  // Maps the uri of each document to the element to click. The notes have to stay first, since
  // slice(1) leaves them out further down.
  const selectors = {
    [`${files}notes.txt`]: '.view-lines',
    ...Object.fromEntries(pages.map((address) => [`webview+${address}`, `web-view[src="${address}"]`])),
    [`${files}report.pdf`]: 'embed',
  };
  // This page ends up behind the notes in the same group. It wants the focus like the others, but
  // must not receive a single letter until its tab is shown again.
  await openPage(app, `${site}/covered`);
  await driver.click('.editor web-view');
  await driver.run(`halvek.editors.focusOrOpenEditorDocument('${files}notes.txt')`);
  for (const uri of Object.keys(selectors).slice(1))
    await driver.run(`halvek.commands.executeCommand('std.editor.openDocumentToTheSide', ['${uri}'])`);
  // text is a constant of the page's own script, so reading it fails, and gives false, until that
  // script has run.
  for (const address of pages)
    await waitFor(`document.querySelector('web-view[src="${address}"]').run('text.value === ""').catch(() => false)`);

  const isIn = (part: string) => `document.activeElement.matches('${part}')`;
  // Each detour moves the focus from the document into the workbench: none at all, the quick jump,
  // the menu, and two prompts in a row. In the last one Escape closes the first prompt, and the
  // text must go into the second although pages keep asking for the focus in between.
  const detours: (() => Promise<unknown>)[] = [
    async () => {},
    async () => [await driver.press('ctrl+shift+p'), await waitFor(isIn('.quick-jump__input'))],
    async () => [await driver.press('F10'), await waitFor(isIn('[role=menuitem]'))],
    async () => {
      await driver.run(`void halvek.dialog.prompt('Address').then(() => halvek.dialog.prompt('Root access token'))`);
      await waitFor(isIn('[role=dialog] input'));
      await driver.press('Escape');
      await waitFor(`document.querySelector('[role=dialog]')?.textContent.includes('token')`);
      await driver.type('a secret');
      await waitFor(`document.activeElement.value === 'a secret'`);
    },
  ];
  for (const [uri, selector] of Object.entries(selectors)) {
    await driver.click(selector);
    await waitFor(`halvek.editors.getFocusedEditorDocument().uri === '${uri}'`); // which the menus mean
    for (const [index, takeDetour] of detours.entries()) {
      await takeDetour();
      // Escape ends the detour, and the focus has to return to where it was without a click. The
      // first round has nothing to close.
      if (index > 0) await driver.press('Escape');
      await waitFor(`document.activeElement.closest('.editor') !== null`);
      if (selector.startsWith('web-view')) await waitFor(`document.querySelector('${selector}').run('document.activeElement === text')`);
      // The previous round left everything selected by ctrl+a, so typing replaces it: the second
      // round must yield "1 words" and not "0 words1 words". This also shows that the selection
      // survives the detour.
      await driver.type(`${index} words`);
      // The PDF takes no text, so its only word is what a copy yields.
      const copy = uri.endsWith('pdf') ? 'Total' : `${index} words`;
      const read = async () => {
        for (const keys of ['ctrl+a', 'ctrl+c']) await driver.press(keys);
        return driver.run('navigator.clipboard.readText()');
      };
      // Copying takes effect a little later than the key, so it is repeated until the clipboard
      // holds the text. The message tells which document and detour failed.
      await expect.poll(read, { message: `${uri}, ${index}` }).toBe(copy);
    }
  }
  await driver.click('web-view[src$="/one"]');
  // The key isn't awaited, because the click into the notes has to happen while the page is still
  // blocked by it. The text that follows belongs in the notes, and the loop below clicks into /one
  // again, so the late key may close neither tab.
  const slowKey = driver.press('ctrl+w');
  await driver.click('.view-lines');
  await slowKey;
  await driver.type(' here');
  await waitFor(`document.querySelector('.view-lines').textContent.endsWith('here')`);
  for (const [uri, selector] of Object.entries(selectors).slice(1)) {
    await driver.click(selector);
    await driver.press('ctrl+w');
    await waitFor(`halvek.editors.getEditorDocumentByUri('${uri}') === null`);
  }
  // The other pages are closed by now, so the first web view in the window is the covered one.
  const readCovered = `document.querySelector('web-view').run('text.value')`;
  expect(await driver.run(readCovered)).toBe('');
  await driver.press('ctrl+shift+Tab');
  await waitFor(`document.activeElement.closest('.editor web-view') !== null`);
  // The focus moves to a tab first, and then the page gets a bare mousedown event without a click
  // by the browser. That alone must bring the focus back into its text field.
  await driver.run(`{
    const frame = document.activeElement;
    document.querySelector('[role=tab]').focus();
    frame.dispatchEvent(new MouseEvent('mousedown', { bubbles: true, cancelable: true })); // all that a click does before the page is drawn
  }`);
  await waitFor(`document.querySelector('web-view').run('document.activeElement === text')`);
  await driver.type('more');
  // The comparison is exact, so nothing typed earlier may have reached the page.
  await waitFor(`${readCovered}.then((text) => text === 'more')`);
});

test('a web page can give the keys to a frame of another site, also for the next visit, but takes them from no document and no menu', async () => {
  // The handler can use site because it runs only on a request, after the server has started. The
  // frame comes from localhost and so from another site. It reports each key to its parent with a
  // message, and the page counts these in keys.
  const site = await startSite(({ url }, response) => {
    const frame = `<iframe src="${site.replace('127.0.0.1', 'localhost')}/frame"></iframe>`;
    const page = `<input>${frame}<script>let keys = 0; onmessage = () => keys++</script>`;
    response.setHeader('Content-Type', 'text/html').end(url === '/' ? page : `<body onkeydown="parent.postMessage('', '*')">`);
  });
  const app = startApp();
  const { driver, home, waitFor } = app;
  writeFileSync(join(home, 'notes.txt'), '');
  const run = (script: string) => driver.run(`document.querySelector('web-view').run('${script}')`);
  // Presses a key and tells whether the frame's count went up. The message may arrive after the
  // count is read, so callers poll.
  const hasKeys = async () => {
    const count = await run('keys');
    await driver.press('a');
    return (await run('keys')) !== count;
  };
  await openPage(app, `${site}/`);
  await run('frames[0].focus()');
  await expect.poll(hasKeys).toBe(true);
  await driver.click('.editor web-view');
  await run('document.querySelector("input").focus()');
  await run('frames[0].focus()');
  await expect.poll(hasKeys).toBe(true);

  await driver.run(`halvek.editors.focusOrOpenEditorDocument('file://${home}/notes.txt')`);
  await waitFor(`document.activeElement.closest('.code-editor') !== null`);
  // Notes that the window lost the focus. Without this the check below could pass before the frame
  // had even tried.
  await driver.run(`addEventListener('blur', () => (globalThis.wasLeft = true))`);
  for (const [key, place] of [
    ['End', '.code-editor'],
    ['F10', '[role=menuitem]'],
  ]) {
    await driver.press(key!);
    const isThere = `document.activeElement.closest('${place}') !== null`;
    await waitFor(isThere);
    // Reset before each attempt, so that the wait needs a new loss of focus and then the focus
    // back in its old place. Neither the editor nor the open menu may lose it for good.
    await driver.run('globalThis.wasLeft = false');
    await run('frames[0].focus()');
    await waitFor(`globalThis.wasLeft && ${isThere}`);
  }
  await driver.press('Escape');
  // The menu is closed, so this closes the notes. The page comes to the front, and its frame has
  // to get the keys without a click.
  await driver.press('ctrl+w');
  await expect.poll(hasKeys).toBe(true);
});

test('a web page that goes on to another one keeps the keys, also after a change of tabs', async () => {
  const site = await startSite((_, response) => void response.setHeader('Content-Type', 'text/html').end('<input>'));
  const app = startApp();
  const { driver, home, waitFor } = app;
  writeFileSync(join(home, 'notes.txt'), '');
  const other = site.replace('127.0.0.1', 'localhost');
  await openPage(app, `${other}/`); // a page that goes on to the site of another tab joins its process
  await openPage(app, `${site}/`);
  await driver.click('.editor web-view');
  // The first step stays on the site of the page, the second one changes to the other site.
  for (const address of [`${site}/next`, `${other}/next`]) {
    // Both conditions are read inside the page, so the new document itself must have the focus,
    // not merely the tab.
    const hasKeys = `document.querySelector('.editor web-view')?.run('location.href === "${address}" && document.hasFocus()').catch(() => false)`;
    await driver.run(`document.querySelector('web-view').run('void (location = "${address}")')`);
    await waitFor(hasKeys);
    // Covers the page with the notes and closes them again. The page has to regain the focus
    // without another click.
    await driver.run(`halvek.editors.focusOrOpenEditorDocument('file://${home}/notes.txt')`);
    await waitFor(`document.activeElement.closest('.code-editor') !== null`);
    await driver.press('ctrl+w');
    await waitFor(hasKeys);
  }
});

test('going back in the history means the web page with the focus, and none that is covered', async () => {
  // The frame fills the page, so the click puts the focus into the frame and not into the page
  // around it. Going back has to work from there too.
  const frame = '<iframe src="/frame" style="position: fixed; inset: 0; width: 100%; height: 100%"></iframe>';
  const site = await startSite(({ url }, response) => {
    response.setHeader('Content-Type', 'text/html').end(url === '/next' ? frame : '<input>');
  });
  const app = startApp();
  const { driver, waitFor } = app;
  await openPage(app, `${site}/`);
  const run = (script: string) => `document.querySelector('web-view').run('${script}').catch(() => false)`;
  await driver.run(run('void (location = "/next")'));
  await waitFor(run('frames[0].document.querySelector("input") !== null'));
  await driver.screenshot(); // the browser finds the frame below a click once it has drawn it
  await driver.click('.editor web-view');
  const button = `new MouseEvent('mouseup', { button: 3, bubbles: true, cancelable: true })`; // the browser would go back
  // dispatchEvent returns false when a listener has prevented the default. The workbench thus
  // handles this button itself and keeps the browser from going back on its own.
  expect(await driver.run(`document.body.dispatchEvent(${button})`)).toBe(false);
  await driver.press('alt+ArrowLeft');
  await waitFor(run('location.pathname === "/"'));
});

test('a web page reaches beyond its tab upon a click, and not before', async () => {
  // The first two pages and /action set their title to "done" when the click worked. /print also
  // calls print while loading: it succeeds only if no print was counted before the click and
  // exactly one after it. The frame of /file loads a PDF without any click, yet the name awaited
  // below is that of the linked one.
  const pages: Record<string, string> = {
    '/copy': `<button onclick="navigator.clipboard.writeText('4711').then(() => (document.title = 'done'))">Copy</button>`,
    '/print': `<script>let prints = 0; addEventListener('beforeprint', () => prints++); print()</script>
      <button onclick="const unasked = prints; print(); if (unasked === 0 && prints === 1) document.title = 'done'">Print</button>`,
    '/mail': `<script>onload = () => {
      document.write('<a href="mailto:ada@example.org" style="position: fixed; inset: 0">Mail</a>'); // anew, with all listeners gone
      document.close();
    }</script>`,
    '/file': '<iframe src="/embedded"></iframe><a href="/report">Report</a>',
    '/tab': '<a href="/invoice" target="_blank">Invoice</a>',
    '/made': `<a download="made 1.pdf" target="_blank">Save</a>
      <script>document.querySelector('a').href = URL.createObjectURL(new Blob(['a file']))</script>`,
    '/action': `<a href="javascript:void 0" target="_blank" onclick="document.title = 'done'">Expand</a>`,
  };
  const site = await startSite(({ url = '' }, response) => {
    // The style stretches links and buttons over the whole page, so a click anywhere hits them.
    // Other paths yield a PDF whose type is written in unusual case and whose name begins with the
    // slash of the path, so the test compares only the end of the proposed name.
    if (url in pages)
      response.setHeader('Content-Type', 'text/html').end(`<style>a, button { position: fixed; inset: 0 }</style>${pages[url]}`);
    else
      response.writeHead(200, { 'Content-Type': 'Application/PDF', 'Content-Disposition': `inline; filename="${url} 1.pdf"` }).end(redPage);
  });
  const app = startApp();
  const { driver, waitFor } = app;
  const click = async (path: string) => {
    await openPage(app, site + path);
    await driver.click('.editor web-view');
  };
  for (const path of ['/copy', '/print', '/action']) {
    await click(path);
    await waitFor(`document.querySelector('.editor web-view').run('document.title === "done"')`);
  }
  await click('/mail');
  // The address leads out of the workbench, so a dialog names it first, and Escape declines.
  await waitFor(`document.querySelector('[role=dialog]')?.textContent.includes('mailto:ada@example.org')`);
  await driver.press('Escape');
  for (const [path, name] of [
    ['/file', 'report 1.pdf'],
    ['/tab', 'invoice 1.pdf'],
    ['/made', 'made 1.pdf'],
  ]) {
    await click(path!);
    await waitFor(`document.querySelector('[role=dialog] input')?.value.endsWith('${name}')`);
    await driver.press('Escape');
    await waitFor(`halvek.editors.getFocusedEditorDocument().uri === 'webview+${site}${path}'`); // the file leaves no empty tab behind
  }
});

// The first click has a frame called "inner" to go to. The second finds no frame for its target,
// so it needs a tab.
test('a link opens a tab when its target is no frame of the page, one for each click', async () => {
  const site = await startSite((_, response) => {
    const link = '<a href="/next" target="inner" style="position: fixed; inset: 0">Next</a>';
    response.setHeader('Content-Type', 'text/html').end(`<iframe name="inner"></iframe>${link}`);
  });
  const app = startApp();
  const { driver, waitFor } = app;
  const run = (script: string) => driver.run(`document.querySelector('web-view').run(${JSON.stringify(script)})`);
  await openPage(app, `${site}/`);
  await driver.click('.editor web-view');
  await expect.poll(() => run('frames[0].location.pathname')).toBe('/next');
  // The page now also calls open a moment after the click. One click is good for one tab, so /next
  // gets it and /more must not appear in the list. The script ends in null so that its result
  // isn't the link element.
  await run(`Object.assign(document.querySelector('a'), { target: 'new', onclick: () => void setTimeout(() => open('/more')) }) && null`);
  await driver.click('.editor web-view');
  await waitFor(`document.querySelector('.editor web-view').run('location.pathname === "/next"').catch(() => false)`);
  const pages = await driver.run(
    `halvek.editors.getOpenEditorDocuments().map(({ uri }) => uri).filter((uri) => uri.startsWith('webview+'))`,
  );
  expect(pages).toEqual([`webview+${site}/`, `webview+${site}/next`]);
});

test('a web page stays when it goes to another program or to the workbench', async () => {
  const site = await startSite((_, response) => {
    response.setHeader('Content-Type', 'text/html').end('<form action="mailto:ada@example.org" method="post"><input></form>');
  });
  const app = startApp();
  await openPage(app, `${site}/`);
  const run = (script: string) => app.driver.run(`document.querySelector('web-view').run(${JSON.stringify(script)})`);
  // The text exists only in this document, so it shows after each attempt that the page was
  // neither replaced nor reloaded.
  await run(`document.querySelector('input').value = 'half a sentence'`);
  const own = await app.driver.run('location.origin');
  // A telephone link, a form sent to a mail address, and the workbench's own origin, which may not
  // show up inside a tab.
  for (const way of [`location = 'tel:4711'`, 'document.forms[0].submit()', `location = '${own}'`]) {
    await run(`void (${way})`);
    // an error in the place of the page would come sooner than a frame of another site
    const frame = `Object.assign(document.createElement('iframe'), { src: '${site.replace('127.0.0.1', 'localhost')}', onload: end })`;
    // The promise resolves with the frame's load event, so the final then replaces it with nothing
    // before the result leaves the page.
    await run(`new Promise((end) => document.body.append(${frame})).then(() => {})`);
    expect(await run(`document.querySelector('input').value`)).toBe('half a sentence');
  }
});

test('a PDF file shows, whatever its path holds', async () => {
  const { driver, home, waitFor } = startApp();
  // A space, "#", "?" and "%" have a meaning or need encoding in an address, and the uri is passed
  // on as it is. The folder would be cut off at "#" if it were taken for a fragment. The extension
  // is in capitals as well.
  const folder = join(home, 'über #1?');
  mkdirSync(folder);
  writeFileSync(join(folder, 'Report 50%.PDF'), redPage);
  await waitFor('halvek.isInitialized');
  await driver.run(
    `halvek.commands.executeCommand('std.editor.focusOrOpenDocument', ${JSON.stringify([`file://${folder}/Report 50%.PDF`])})`,
  );
  // Reads the colour in the middle of the PDF from a screenshot. The picture is shifted so that
  // this point falls on the only pixel of the canvas: with left 100 and width 800 it moves by
  // -500, and column 500 lands on 0.
  const readMiddle = async () => {
    const picture = await driver.screenshot();
    return driver.run(`(async () => {
      const { left, top, width, height } = document.querySelector('.pdf-embed').getBoundingClientRect();
      const bitmap = await createImageBitmap(await (await fetch('data:image/png;base64,${picture}')).blob());
      const context = new OffscreenCanvas(1, 1).getContext('2d');
      context.drawImage(bitmap, -(left + width / 2), -(top + height / 2));
      return [...context.getImageData(0, 0, 1, 1).data];
    })()`);
  };
  // The page is red all over, so opaque red means that the PDF has really been drawn.
  await expect.poll(readMiddle).toEqual([255, 0, 0, 255]);
  await driver.click('.pdf-embed');
  // With the focus inside the PDF, the shortcuts of the workbench must still work.
  await driver.press('ctrl+shift+p');
  await waitFor('halvek.quickJump.getViewData().visible');
});

test('what was filled in a PDF file is there when its tab comes back, unless another program has written the file', async () => {
  const { driver, home, waitFor } = startApp();
  let file = join(home, 'form.pdf');
  writeFileSync(file, formPage);
  writeFileSync(join(home, 'notes.txt'), '');
  await waitFor('halvek.isInitialized');
  const show = () => driver.run(`halvek.editors.focusOrOpenEditorDocument('${file}')`);
  const cover = async () => {
    await driver.run(`halvek.editors.focusOrOpenEditorDocument('file://${home}/notes.txt')`);
    await waitFor(`document.activeElement.closest('.code-editor') !== null`);
    // An empty clipboard makes sure that a name read later was copied after the tab came back.
    await driver.run(`navigator.clipboard.writeText('')`);
  };
  const read = async () => {
    // what was selected before it was covered would not be copied
    for (const keys of ['End', 'ctrl+a', 'ctrl+c']) await driver.press(keys);
    return driver.run('navigator.clipboard.readText()');
  };
  await show();
  // ctrl+a selects what an earlier try has typed, so repeating this until it works leaves "Ada"
  // and not "AdaAda".
  const fillIn = async () => {
    await driver.click('.pdf-embed');
    await driver.press('ctrl+a');
    await driver.type('Ada');
    return read();
  };
  await expect.poll(fillIn).toBe('Ada');
  // Moves the file on disk first and then tells the editors. The variable follows, because the
  // next steps use the new path.
  const rename = async () => {
    const [previous, next] = [file, join(home, 'ada.pdf')];
    renameSync(previous, next);
    await driver.run(`halvek.editors.moveEditorDocument('${previous}', '${next}')`);
    file = next;
  };
  // None of these changes gives the file other contents: it is written with the same ones,
  // renamed, and finally deleted. The filled-in name has to survive each of them, one after the
  // other.
  for (const change of [() => writeFileSync(file, formPage), rename, () => rmSync(file)]) {
    await cover();
    await change();
    await show();
    await expect.poll(read).toBe('Ada');
  }
  await cover();
  // Now the file exists again with different contents, which win over what was filled in.
  writeFileSync(file, redPage);
  await show();
  const readAnew = async () => {
    await driver.click('.pdf-embed');
    return read();
  };
  await expect.poll(readAnew).toBe('Total');
  writeFileSync(join(home, 'other.pdf'), redPage);
  await driver.run(`halvek.editors.focusOrOpenEditorDocument('${home}/other.pdf')`);
  await waitFor(`[...document.querySelectorAll('embed')].map(({ ariaLabel }) => ariaLabel).join() === 'other.pdf'`); // a search goes through all
});

/** Shows a web page, and waits until a click reaches it. */
async function openPage({ driver, waitFor }: RunningApp, address: string): Promise<void> {
  await waitFor('halvek.isInitialized');
  await driver.run(`halvek.commands.executeCommand('webview.openInWebview', ['${address}'])`);
  // The address is compared as well, since a document from before the navigation could be complete
  // too. It has to be spelled as the browser reports it, which is why callers pass the slash after
  // the host.
  const isLoaded = `document.readyState === 'complete' && location.href === '${address}'`;
  await waitFor(`document.querySelector('.editor web-view')?.run(${JSON.stringify(isLoaded)}).catch(() => false)`);
  await driver.screenshot(); // the browser finds the page below a click once it has drawn it
}

/** A document of one page that is red all over, with a word in the same red. */
const redPage = `%PDF-1.4
1 0 obj<</Type/Catalog/Pages 2 0 R>>endobj
2 0 obj<</Type/Pages/Kids[3 0 R]/Count 1>>endobj
3 0 obj<</Type/Page/Parent 2 0 R/MediaBox[0 0 900 900]/Contents 4 0 R/Resources<</Font<</F 5 0 R>>>>>>endobj
4 0 obj<</Length 60>>stream
1 0 0 rg 0 0 900 900 re f BT /F 40 Tf 60 60 Td (Total) Tj ET
endstream endobj
5 0 obj<</Type/Font/Subtype/Type1/BaseFont/Helvetica>>endobj
trailer<</Size 6/Root 1 0 R>>
`;

/** A field as large as its page. */
const formPage = `%PDF-1.4
1 0 obj<</Type/Catalog/Pages 2 0 R/AcroForm<</Fields[4 0 R]/DR<</Font<</F 5 0 R>>>>>>>>endobj
2 0 obj<</Type/Pages/Kids[3 0 R]/Count 1>>endobj
3 0 obj<</Type/Page/Parent 2 0 R/MediaBox[0 0 900 900]/Annots[4 0 R]>>endobj
4 0 obj<</Type/Annot/Subtype/Widget/FT/Tx/T(name)/F 4/P 3 0 R/Rect[0 0 900 900]/DA(/F 40 Tf 0 g)>>endobj
5 0 obj<</Type/Font/Subtype/Type1/BaseFont/Helvetica>>endobj
trailer<</Size 6/Root 1 0 R>>
`;
