type Language = 'en' | 'bn'

/** The texts by key; nothing here knows a module, so `client/texts.ts` says which there are. */
// biome-ignore lint/suspicious/noEmptyInterface: filled from there
export interface Texts {}

const texts = { en: new Map<string, string>(), bn: new Map<string, string>() }

/** The Bengali texts are carried along until people can choose their language. */
export const currentLanguage = (): Language => 'en'

/** Adds a module's texts by key; a text that is still to be translated may be left empty. */
export function registerStrings(strings: Partial<Record<Language, Record<string, string>>>) {
  for (const [key, text] of Object.entries(strings.en ?? {})) texts.en.set(key, text)
  for (const [key, text] of Object.entries(strings.bn ?? {})) if (text) texts.bn.set(key, text)
}

/** The text of a key with its `{name}` placeholders filled; a missing one shows its key. */
export function translate(key: keyof Texts, values?: Record<string, unknown>, language = currentLanguage()) {
  const text = texts[language].get(key) ?? texts.en.get(key) ?? key
  if (!values) return text
  return text.replace(/\{(\w+)\}/g, (placeholder, name) =>
    Object.hasOwn(values, name) ? String(values[name]) : placeholder,
  )
}
