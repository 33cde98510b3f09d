/**
 * How a word sounds without its vowels, so that “beton” finds বেতন and বেতন finds “beton”: nobody agrees on how Bangla is
 * spelled in Latin letters, but their consonants nearly always do. Other sounds need a new name for the index.
 */
export function soundsOf(word: string) {
  if (/^[a-z]+$/.test(word)) return { script: 'latin', sounds: joined(word, LATIN) } as const
  if (/^[\u0981-\u09e3]+$/.test(word)) return { script: 'bangla', sounds: joined(word, BANGLA) } as const
  return undefined
}

/** Words as the index holds them; those of one consonant would be found by everything. */
export const heardIn = (words: string[]) =>
  words
    .flatMap(word => {
      const heard = soundsOf(word)
      return heard && heard.sounds.length > 1 ? `${heard.script}_${heard.sounds}` : []
    })
    .join(' ')

/**
 * What finds a typed word where it is written in the other script; the endings of longer ones may differ. English often writes an
 * s for the sound of জ, as in মার্চেন্ডাইজার.
 */
export function phrasesHeard(word: string) {
  const heard = soundsOf(word)
  if (!heard || heard.sounds.length < 2) return []
  const other = heard.script === 'latin' ? 'bangla' : 'latin'
  const [from, to] = other === 'latin' ? (['j', 's'] as const) : (['s', 'j'] as const)
  const inEnglish =
    heard.sounds.length > 3 ? heard.sounds.slice(1).replaceAll(from, to) : heard.sounds.slice(1)
  // an English g is often heard as জ: Norwegian is নরওয়েজিয়ান
  const soft = other === 'latin' ? heard.sounds[0] + heard.sounds.slice(1).replaceAll('j', 'g') : heard.sounds
  // নর্ডহেম says each of the letters that Nordhem writes for one sound
  const asOne = other === 'latin' ? heard.sounds.replaceAll(/(?<=[bdgjkrt])h/g, '') : heard.sounds
  // nobody hears the letters before the t of a light, and of a লাইন there may be lines
  const silent = /াইট/.test(word)
    ? heard.sounds.replace('t', 'gt')
    : /ight/.test(word)
      ? heard.sounds.replace('gt', 't')
      : heard.sounds
  const several = other === 'latin' && heard.sounds.length === 2 ? `${heard.sounds}s` : heard.sounds
  return [...new Set([heard.sounds, heard.sounds[0] + inEnglish, soft, asOne, silent, several])].map(
    sounds => `"${other}_${sounds}"${sounds.length > 2 ? ' *' : ''}`,
  )
}

type Spelling = [written: RegExp, heard: string]

/** In their order; a vowel at the beginning is heard as `a`, whichever it is. */
const LATIN: Spelling[] = [
  [/ng|n(?=[kq])/g, 'ŋ'],
  [/kh|ck|q/g, 'k'],
  [/x/g, 'ks'],
  [/chh?/g, 'č'],
  [/c(?=[eiy])|sh/g, 's'],
  [/c/g, 'k'],
  [/[jz]h?/g, 'j'],
  [/ph/g, 'f'],
  [/[bv]h?/g, 'b'],
  [/([dgrt])h/g, '$1'],
  [/^[aeiouwy]+/g, 'A'],
  [/[aeiouwy]/g, ''],
]

const BANGLA: Spelling[] = [
  [/ক্ষ/g, 'k'],
  [/জ্ঞ/g, 'g'],
  [/য\u09bc/g, ''],
  [/[ডঢ]\u09bc/g, 'r'],
  // signs below another consonant that only lengthen it
  [/^র্য/g, 'r'],
  [/(?<!র)্য/g, ''],
  [/(?<=[কজতথদধনশষস])(?<!উদ)্ব/g, ''],
  [/[ঙং](্?গ)?/g, 'ŋ'],
  [/[কখ]/g, 'k'],
  [/[গঘ]/g, 'g'],
  [/[চছ]/g, 'č'],
  [/[জঝয]/g, 'j'],
  [/[টঠতথৎ]/g, 't'],
  [/[ডঢদধ]/g, 'd'],
  [/[ঞণন]/g, 'n'],
  [/প/g, 'p'],
  [/ফ/g, 'f'],
  [/[বভ]/g, 'b'],
  [/ম/g, 'm'],
  [/[রঋৃ]/g, 'r'],
  [/ল/g, 'l'],
  [/[শষস]/g, 's'],
  [/হ/g, 'h'],
  [/^[অ-ঔ]+/g, 'A'],
  [/[\u0981-\u09e3]/g, ''],
]

const joined = (word: string, spellings: Spelling[]) =>
  spellings
    .reduce((text, [written, heard]) => text.replaceAll(written, heard), word)
    .toLowerCase()
    .replaceAll(/(.)\1+/g, '$1')
