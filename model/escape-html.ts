const ENTITIES: Record<string, string> = {
  '&': '&amp;',
  '<': '&lt;',
  '>': '&gt;',
  '"': '&quot;',
  "'": '&#39;',
}

/** For texts and the values of attributes alike. */
export const escapeHtml = (text: string) =>
  text.replaceAll(/[&<>"']/g, character => ENTITIES[character] as string)
