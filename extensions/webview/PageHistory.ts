/*
 * Keeps a list of visited addresses and a current index for each web view, fed by its "navigated"
 * events. Moving through the list sets the src of the view, and listeners hear of changes by
 * "changed".
 */
import { AbstractEmitter } from '../../base/AbstractEmitter';
import type { WebViewElement } from './shared/webViews';

/**
 * Held weakly, so a history does not keep a removed web view in memory.
 */
const histories = new WeakMap<WebViewElement, PageHistory>();

/** Where a page has been: the history of the browser is common to all pages of the window. */
export class PageHistory extends AbstractEmitter<{ changed: [] }> {
  isUnreachable = false;
  private index = 0;

  private constructor(
    private readonly webView: WebViewElement,
    private pages: string[],
  ) {
    super();
    webView.addEventListener('navigated', (event) => {
      this.remember((event as CustomEvent<string>).detail);
      void this.findProblem();
    });
  }

  /** Lasts as long as the page. */
  static of(webView: WebViewElement, address: string): PageHistory {
    // The address counts just at the first call; later ones return the existing history.
    const history = histories.get(webView) ?? new PageHistory(webView, [address]);
    histories.set(webView, history);
    return history;
  }

  get address(): string {
    return this.pages[this.index]!;
  }

  has(steps: number): boolean {
    // With three pages and index 2, has(1) looks for 3 and has(-3) for -1; neither is in the
    // array.
    return this.index + steps in this.pages;
  }

  go(steps: number): void {
    // The index moves before the page loads, so that the event that follows finds its address
    // current and adds nothing. Callers must ask has first.
    this.index += steps;
    this.webView.setAttribute('src', this.address);
    this.emit('changed');
  }

  private async findProblem(): Promise<void> {
    // A script that fails to run counts as reachable.
    this.isUnreachable = (await this.webView.run(`location.protocol === 'chrome-error:'`).catch(() => false)) === true;
    this.emit('changed');
  }

  private remember(address: string): void {
    if (isSamePage(address, this.address)) return;
    // Drops the pages ahead: from a, b, c at index 0, visiting d leaves a, d at index 1.
    this.pages = [...this.pages.slice(0, this.index + 1), address];
    this.index++;
    this.emit('changed');
  }
}

/** "https://example.org" is reported as "https://example.org/". */
const isSamePage = (a: string, b: string): boolean => URL.parse(a)?.href === URL.parse(b)?.href;
