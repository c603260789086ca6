const interval = 50;
const timeout = 10_000;

/** Fails with the message when the condition does not hold in time. */
export async function waitUntil(condition: () => boolean, message: string): Promise<void> {
  const end = Date.now() + timeout;
  while (!condition()) {
    if (Date.now() > end) throw new Error(message);
    await new Promise((resolve) => setTimeout(resolve, interval));
  }
}
