/** The assistant, a program of its own, serves its page there. */
export const assistantAddress = 'http://localhost:3847';
