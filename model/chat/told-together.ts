import { givenName, joinSomeNames } from '../names'

/**
 * "Which of them can work on Friday", "help each other", "swap places": only those who know who else was told can do that, so each reads all
 * their names.
 */
export const isForAllTogether = (said: string) => TOGETHER.test(said.normalize('NFKC'))

/** The same, said to them all: “Nusrat and Rubel: which of you can work on Friday?” */
export function toAllTogether(said: string, names: string[]) {
  const given = names.map(givenName)
  const called = new Set(given).size < given.length ? names : given
  return `${joinSomeNames(called)}: ${said}`
}

/** “Which of them”, where those are the ones who read it */
export const withOfYou = (said: string) =>
  said
    .replace(/^((?:that )?(?:(?:only|at least) )?[a-z]+ of )them\b/i, '$1you')
    .replace(/\bbetween them(?:selves)?\b/i, 'between you')
    .replace(/^(which of .*?)[\s.?!]*$/is, '$1?')

const BOTH = '(?:places?|shifts?|days?|seats?|lines?|machines?|dut(?:y|ies)|turns|jobs?|work|weeks?)'
const TOGETHER = new RegExp(
  [
    '(?<!\\p{L})(?:each other|one another|together(?! with)',
    '|(?:which|who|one|two|three|some|any|none|neither|either|each|both|half|all) of (?:them|you)',
    `|(?:swap|switch|exchange|trade|take|share|split|divide) (?:(?:their|your|the) )?${BOTH}`,
    '|(?:between|among|amongst) (?:them|you|themselves|yourselves)',
    '|meet(?= (?:at|on|in|up|before|after|to|today|tomorrow|now|here|\\d)(?!\\p{L})|[\\s.!]*$)',
    '|(?:agree|decide|settle|sort out)(?= (?:who|which|when|what|how|on)(?!\\p{L}))',
    '|(?:talk|speak) (?:about|over|it)|discuss(?!.* with(?!\\p{L})))(?!\\p{L})',
    '|^(?:that )?both(?= (?:must|have|need|should|are|can|will|may|of)(?!\\p{L}))',
    '|(?<![\\p{L}\\p{M}])(?:ek ?sh?ath?e|ek ?sh?onge|nijeder moddh?e|(?:ta|o|apna|toma)der moddh?e|ke ke|ekjon arekjon|eke oporke|du(?:i ?)?jon(?:e|ei|ke|kei)?',
    '|(?:jayga|duty|shift) (?:bodol|odol)\\p{L}*|একসাথে|একসঙ্গে|নিজেদের মধ্যে|(?:তা|ও|আপনা|তোমা)দের মধ্যে|কে কে|একজন আরেকজন|একে অপরকে|পরস্পর\\p{M}*',
    '|(?:দু|দুই ?)জন(?:ে|েই|কে|কেই)?|(?:জায়গা|ডিউটি|শিফট) (?:অদল)?বদল)(?![\\p{L}\\p{M}])',
  ]
    .join('')
    .normalize('NFKC'),
  'iu',
)
