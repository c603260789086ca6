import { Logger } from '../logging/Logger';

const logger = new Logger('engine-client:retry');

/** What the messages of network failures contain. */
const networkErrorTexts = [
  'ETIMEDOUT',
  'ECONNRESET',
  'ECONNREFUSED',
  'other side closed',
  'SocketError',
  'EAI_AGAIN',
  'EHOSTUNREACH',
  'EPIPE',
  'ECONNABORTED',
  'EHOSTDOWN',
  // `fetch` of Node, Chromium, Firefox and Safari
  'fetch failed',
  'Failed to fetch',
  'network error',
  'NetworkError',
  'Load failed',
];

export function isNetworkError(error: unknown, texts: readonly string[] = networkErrorTexts): boolean {
  const text = getErrorText(error);
  return texts.some((part) => text.includes(part));
}

/** Repeats an operation as long as the network fails it: with the defaults for 100 seconds. */
export async function executeWithRetry<Result>(
  operation: () => Promise<Result>,
  retryMessage?: string,
  retryableTexts: readonly string[] = networkErrorTexts,
  retries = 20,
  delayMs = 5000,
): Promise<Result> {
  for (let remaining = retries; ; remaining--) {
    try {
      return await operation();
    } catch (error) {
      if (remaining <= 0 || !isNetworkError(error, retryableTexts)) throw error;
      if (retryMessage) logger.debug(retryMessage, { reason: getErrorText(error) });
      await new Promise((resolve) => setTimeout(resolve, delayMs));
    }
  }
}

function getErrorText(error: unknown): string {
  return typeof error === 'string' ? error : ((error as Partial<Error> | undefined)?.message ?? '');
}
