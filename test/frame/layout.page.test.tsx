/*
 * Mounts two layout components with React in a real browser and drives them like a user. Every
 * test gets its own element of 400 by 200 pixels and its own root. Rendering returns before React
 * has committed, so the tests poll for the result before they act on the DOM.
 */
import { createRoot, type Root } from 'react-dom/client';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import '../../components/styles/tokens.css';
import '../../components/styles/workbench.css';
import { ScrollPositionManager } from '../../components/layout/ScrollPositionManager';
import { SplitterLayout } from '../../components/layout/SplitterLayout';

let element: HTMLElement;
let root: Root;

beforeEach(() => {
  element = document.body.appendChild(document.createElement('div'));
  Object.assign(element.style, { width: '400px', height: '200px' });
  root = createRoot(element);
});
afterEach(() => {
  root.unmount();
  element.remove();
});

test('a splitter dragged to the edge leaves each side its smallest share', async () => {
  const sizes: number[] = [];
  root.render(
    <SplitterLayout
      percentage
      secondaryInitialSize={50}
      primaryMinSize={10}
      secondaryMinSize={10}
      onSecondaryPaneSizeChange={(size) => sizes.push(size)}
    >
      <div>before</div>
      <div>after</div>
    </SplitterLayout>,
  );
  // The initial size is reported too, so waiting for it ensures that the splitter is mounted
  // before the drag begins.
  await expect.poll(() => sizes).toEqual([50]);
  const handle = () => element.querySelector('.layout-splitter__inner')!;
  // A drop at x 399 of 400 would leave the second pane about 0.25 percent; its minimum holds it at
  // 10.
  await userEvent.dragAndDrop(handle(), element, { targetPosition: { x: 399, y: 100 } });
  expect(sizes.at(-1)).toBe(10);
});

test('a list opens again where it was scrolled, and a lower one begins with the same row', async () => {
  const list = (height: number) => (
    <ScrollPositionManager scrollKey="list">
      {({ connectScrollTarget }) => (
        <div ref={connectScrollTarget} style={{ height, overflow: 'auto' }}>
          <div style={{ height: 2000 }} />
        </div>
      )}
    </ScrollPositionManager>
  );
  const getList = () => element.firstElementChild;
  root.render(list(200));
  await expect.poll(getList).not.toBeNull();
  getList()!.scrollTop = 300;
  // Rendering null unmounts the manager, so the 300 must outlive the component, under its
  // scrollKey.
  root.render(null);
  await expect.poll(getList).toBeNull();
  root.render(list(150));
  // With 2000 pixels of content, 300 is in reach at either height, so the browser does not clamp
  // it.
  await expect.poll(() => getList()?.scrollTop).toBe(300);
});
