/**
 * Builds an id from eight independent random picks out of these 62 characters.
 */
const letters = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789';

export const generateShortId = (): string => Array.from({ length: 8 }, () => letters[Math.floor(Math.random() * letters.length)]).join('');
