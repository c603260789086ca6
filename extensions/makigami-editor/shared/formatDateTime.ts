/** For example 5.1.2025 09:07. */
export function formatDateTime(date: Date): string {
  return `${formatDate(date)} ${date.toLocaleTimeString('de-DE', { hour: '2-digit', minute: '2-digit' })}`;
}

export function formatDate(date: Date): string {
  return date.toLocaleDateString('de-DE');
}
