/** Takes away the browser's menu, which reloads the window or opens others. For a text it stays: to copy, to paste, to mend the spelling. */
export function catchBrowserMenu(): void {
  addEventListener('contextmenu', (event) => {
    const target = event.target as Element;
    const selection = getSelection();
    const isSelected = selection?.isCollapsed === false && selection.containsNode(target, true);
    if (!isSelected && !target.matches(':read-write')) event.preventDefault();
  });
}
