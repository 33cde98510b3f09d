/** What Word's symbol fonts draw for characters that no other font has. */
const SYMBOL_BULLETS: Record<number, string> = {
  61623: '•',
  61607: '▪',
  61656: '➢',
  61692: '✓',
  61558: '❖',
  61551: 'o',
  61608: '□',
}

/** Word files name fonts that few devices have, and draw bullets with them. */
export function fixWordFonts(node: HTMLElement) {
  for (const style of node.querySelectorAll('style')) style.textContent = fixStyles(style.textContent ?? '')
  for (const element of node.querySelectorAll<HTMLElement>('[style*=font-family]'))
    if (element.style.fontFamily) element.style.fontFamily = withGenericFont(element.style.fontFamily)
}

export const fixStyles = (styles: string) =>
  styles
    .replaceAll(/[\uf020-\uf0ff]/g, letter => SYMBOL_BULLETS[letter.charCodeAt(0)] ?? '•')
    .replaceAll(
      /((?:font-family|--docx-[\w-]*-font)\s*:)([^;}]+)/g,
      (_, name: string, fonts: string) => `${name} ${withGenericFont(fonts.trim())}`,
    )

function withGenericFont(fonts: string) {
  if (/(^|[\s,])(sans-serif|serif|monospace)$/.test(fonts) || fonts.includes('var(')) return fonts
  return `${fonts}, ${genericFor(fonts)}`
}

function genericFor(fonts: string) {
  if (/courier|consolas|mono/i.test(fonts)) return 'monospace'
  return /cambria|times|georgia|garamond|palatino|antiqua|baskerville|serif/i.test(fonts)
    ? 'serif'
    : 'sans-serif'
}
