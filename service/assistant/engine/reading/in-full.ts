import type { Turn, Use } from '../engine'
import { KE_BOLO } from './ke-bolo'
import { writtenSo } from './written-so'

/** "Shirins leave ok n tell nusrat", "decline it insted", "thank u": what people shorten in a hurry is in full for all that reads it. */
export const withHurriedInFull = (turn: Turn): Turn => ({
  ...turn,
  messages: turn.messages.map(said => (said.who === 'person' ? { ...said, text: inFull(said.text) } : said)),
})

export const inFull = (text: string) =>
  [...HURRIED, ...(RULES_OUT.test(text) ? [] : BUT)].reduce(
    (read, [typed, full]) => read.replace(typed, full),
    text,
  )

/** "Tell Rubel u can go n rest": whoever reads a message gets it as it was typed, but for apostrophes that were left out. */
export function asHurried(use: Use, typed: string): Use {
  const [words, full] = [typed, inFull(typed)].map(text => text.split(/\s+/)) as [string[], string[]]
  const changed = words.flatMap((word, place) =>
    word === full[place] || word === full[place]?.replace("'", '')
      ? []
      : {
          place,
          from: full.slice(place, place + 2).join(' '),
          to: [word, full[place + 1] ?? ''].join(' ').trim(),
        },
  )
  if (!changed.length) return use
  const back = (value: unknown) =>
    typeof value === 'string' ? changed.reduce((text, { from, to }) => text.replace(from, to), value) : value
  return {
    ...use,
    values: Object.fromEntries(Object.entries(use.values).map(([name, value]) => [name, back(value)])),
  }
}

/** Each stands for one word, so that those around it keep their places. */
const HURRIED: [RegExp, string][] = [
  // "floor n" is the name of one
  [/(?<=[\p{L}\p{N}][.,!?'’)]? )(?<!(?:line|floor|block|section|grade|size) )nd?(?= [\p{L}\p{N}])/gu, 'and'],
  [/(?<![\p{L}\p{M}\p{N}'’.-])u(?![\p{L}\p{M}\p{N}'’.-])/gu, 'you'],
  [/(?<!\p{L})(they)r(?= \p{L})/giu, "$1're"],
  [/(?<!\p{L})ppl(?!\p{L})/giu, 'people'],
  // "rokeya ke bolo j kal 7 tay ashte hobe"; “line j” is called so
  [/(?<=\p{L} )(?<!(?:line|floor|block|section|grade|size|unit|gate) )j(?= \p{L}{2})/gu, 'je'],
  // "bank e koto ase r ei soptahe koto dite hobe"
  [/(?<=(?<!\p{L})(?:a[cs]h?h?e|hobe|ho(?:i|y|ye)(?:s|chh?)e|holo|lagbe|pare|chai) )r(?= \p{L})/giu, 'ar'],
  // "mahmud bhai r kamal bhai er sathe"
  [/(?<= (?:bhai|vai|apa|apu|sir) )r(?= \p{L}+ (?:bhai|vai|apa|apu|sir)(?!\p{L}))/giu, 'ar'],
  [/^aa+r(?= \p{L})/iu, 'ar'],
  // "sixth floor er ar ki ki baki" asks for what else there is, and is no second question
  [/(?<=\p{L} e?r )ar(?= (?:ki|kon)(?!\p{L}))/giu, 'aro'],
  [/(?<= )agee(?= )/giu, 'age'],
  // "how many of januarys leads became customers"
  [/(?<!\p{L})(january|february|october|november|december)s(?= \p{L})/giu, '$1'],
  [/(?<!\p{L})inst(?:e|a|ae)?d(?!\p{L})/giu, 'instead'],
  // "nusrat fire ashbe kobe" is back then, and nothing burns
  [
    /(?<!\p{L})(?:ph|f)ire(?= (?:ash?b[eo]n?|ash?(?:ch?h?|t?es)en?|ese(?:ch?h?en?)?|jab[eo]n?|gech?h?en?|gese)(?!\p{L}))/giu,
    'ferot',
  ],
  // "দুপুর তিনটায় মিটিং দাও"; “একটায়” may be in one of them
  ...['দুই ২', 'তিন ৩', 'চার ৪', 'পাঁচ ৫', 'ছয় ৬', 'সাত ৭', 'আট ৮', 'নয় ৯', 'দশ ১০', 'এগারো ১১', 'বারো ১২'].map(
    (hour): [RegExp, string] => {
      const [word = '', figure = ''] = hour.split(' ')
      const spelled = [word.normalize('NFC'), word.normalize('NFKC')].join('|')
      return [
        new RegExp(
          `(?<![\\p{L}\\p{M}])(?<!(?:কে|ke) (?:বল|জানা|bol|jana).*)(?:${spelled})(?= ?টা(?:\u09df|\u09af\u09bc)(?![\\p{L}\\p{M}]).*(?:মিটিং| বস))`,
          'gu',
        ),
        figure,
      ]
    },
  ),
  [/সাক্ষাৎকার|সাক্ষাতকার/gu, 'ইন্টারভিউ'],
  [/(?<!\p{L})sh?akk?h?atkar(?!\p{L})/giu, 'interview'],
  [/(?<=(?<!\p{L})i )ment(?!\p{L})/giu, 'meant'],
  [/(?<!\p{L})mrng(?!\p{L})/giu, 'morning'],
  [/(?<![\p{L}\p{N}])b4(?= \p{L})/giu, 'before'],
  [/(?<![\p{L}\p{M}\p{N}])w\/o(?= \p{L})/giu, 'without'],
  [/(?<=(?:meeting|meet|call|lunch) )w\/?(?= \p{L})/giu, 'with'],
  [/(?<![\p{L}\p{M}\p{N}])lve?(?![\p{L}\p{M}\p{N}])/gu, 'leave'],
  // "he wants 8 and 9 off"
  [/(?<=(?:want|need|take)s? )([12]?\d|3[01]) (and|to) ([12]?\d|3[01])(?= off(?!\p{L}))/giu, '$1th $2 $3th'],
  [/(?<![\p{L}\p{M}\p{N}])(?:sm1|some1)(?![\p{L}\p{M}\p{N}])/giu, 'someone'],
  [/(?<!\p{L})(they|you|it|that|there|who|what)(ll)(?!\p{L})/giu, "$1'$2"],
  [/(?<!\p{L})(they|you|we|i)(ve)(?!\p{L})/giu, "$1'$2"],
  [/(?<!\p{L})(they|you)(re)(?!\p{L})/giu, "$1'$2"],
  [/(?<!\p{L})(what|how|who|where|when|that|there)(s)(?!\p{L})/giu, "$1'$2"],
  // "january r salary" is January's, where “r” may else be “and”
  [
    /(?<=(?<!\p{L})(?:january|february|march|july) )r(?= (?!(?:january|february|march|april|may|june?|july|\d)))/giu,
    'er',
  ],
  // "who hasn't read it?", "chase them"
  [
    /(?<=^(?:(?:and|ok|please|can you|could you) )*)(?:chase|nudge|ping)(?= (?:them|her|him)[\s.!]*$)/giu,
    'remind',
  ],
  // the shell of a jacket, and whoever is well, stay as they are
  [
    /(?<=(?<!\p{L})(?:when|if|whether|that|until|till|before|where|time|day|(?:tell|inform) \p{L}{2,20}) )(she|he|we)(ll)(?= (?:be|come|go|get|have|need|finish|start|send|give|bring|take|make|leave|join|call|reach|return|arrive|work|pay|do)(?!\p{L}))/giu,
    "$1'$2",
  ],
]

/** "Ok to her leave but tell her to bring the paper" wants both, and "don't tell Nusrat but tell Rubel" puts right whom. */
const BUT: [RegExp, string][] = [
  [
    /(?<=\S )but(?= (?:(?:please|pls|also) )*(?:tell|ask|remind|inform|message|msg|text|let) \p{L})/giu,
    'and',
  ],
  [
    writtenSo(
      `(?<=\\S )(?:kintu|tobe|কিন্তু|তবে)(?= [\\p{L}\\p{M}]+(?: [\\p{L}\\p{M}]+)? ?${KE_BOLO}[\\p{L}\\p{M}]*)`,
    ),
    'ar',
  ],
]
const RULES_OUT = /^\s*(?:(?:no|ok|oops|sorry|please|pls)[\s,]+)*(?:not|don['’]?t|do not|never)(?!\p{L})/iu
