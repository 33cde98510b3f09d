/** What is to be done with something, as they say it to whoever gives it to somebody. */
export const jobWithIt = (text: string) => SAID.map(said => said.exec(text)?.groups?.job).find(Boolean)

const THE = '(?:the|an?|this|that|these|those|our|my)'
const ENDS =
  '(?=[^\\p{L}\\p{N}]*$| (?:today|tomorrow|tonight|now|on|by|before|until|this|next|please|pls)(?!\\p{L}))'
const NAME = `(?!${THE} )\\p{L}+(?: \\p{L}+)?`
const SAID = [
  // "give Hasina the needle register to fill today"
  `(?:give|hand|pass|assign) ${NAME} (?<job>${THE} [^,;:?]{2,60}? to \\p{L}+)`,
  // "give the needle register to Hasina to fill"
  `(?:give|hand|pass|assign) ${THE} [^,;:?]{2,60}? to ${NAME} to (?<job>\\p{L}+)`,
  // "let Hasina fill the needle register"
  `(?:let ${NAME}|assign ${NAME} to) (?<job>(?!${THE} |to |know )\\p{L}+ ${THE} [^,;:?]{2,60}?)`,
].map(said => new RegExp(`^(?:(?:please|pls) )?${said}${ENDS}`, 'iu'))

/**
 * The new job that they mean, where an item says to do something else with the same thing: whoever is to “bring the needle register”
 * still has to, once somebody else fills it.
 */
export function otherJob(title: string, job: string) {
  const { thing = OF_TITLE.exec(title)?.[0] ?? '', verb = job } =
    (THING_FIRST.exec(job) ?? VERB_FIRST.exec(job))?.groups ?? {}
  const [does = '', ...rest] = wordsOf(title)
  const named = wordsOf(thing)
  const isSame = ANY_WORK.test(verb) || wordsOf(title).some(word => word.startsWith(verb.toLowerCase()))
  const saysWhatToDo = !named.includes(does) && rest[0] !== undefined && named.includes(rest[0])
  return thing && !isSame && saysWhatToDo ? `${verb} ${thing}` : undefined
}

const wordsOf = (text: string) =>
  text
    .toLowerCase()
    .split(/[^\p{L}\p{M}\p{N}]+/u)
    .filter(word => word && !ARTICLE.test(word))
const ARTICLE = new RegExp(`^${THE}$`, 'i')
const THING_FIRST = new RegExp(`^(?<thing>${THE} .+) to (?<verb>\\p{L}+)$`, 'iu')
const VERB_FIRST = /^(?<verb>\p{L}+) (?<thing>.+)$/u
const OF_TITLE = new RegExp(`(?<=^\\p{L}+ )${THE} .+`, 'iu')
/** Whoever is to "finish" something goes on with what the item says. */
const ANY_WORK = /^(?:do|have|take|handle|manage|finish|complete|continue|close|start|begin)$/i
