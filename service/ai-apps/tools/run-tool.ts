/*
 * Carries out one tool call of an app and tells in text what came of it. runTool finds the skill
 * among those that the person and the connection may use, checks the values, and lets outcomeOf
 * run the skill, which gives a result, a refusal or a question. What was looked up goes through
 * foundOf and is noted as one read. Prepared changes go to act, which makes them one by one and
 * notes each, or has all of them wait for a yes.
 */
import { changes, kindOf, mustWait, readValues, sentenceOf, slipInValues, workOf } from '../../assistant'
import type { ReadCall } from '../../kernel/call'
import { type Found, type Proposal, type Skill, Unclear } from '../../kernel/skill'
import type { Rec } from '../../kernel/store/kind'
import { pageAddress } from '../../notify'
import { whoMay } from '../../people'
import { noteUse } from '../activity'
import { tellHeld } from '../held/tell-held'
import type { Connection } from '../records'
import { asData, titleAsData, withMobilesAlone } from './as-data'
import { ANSWER, MORE, recordSlots, skillsFor } from './catalogue'
import type { Told } from './told'

/** Looks something up or changes it for an app, as its person could in VexoKX themselves. */
export async function runTool(
  call: ReadCall,
  connection: Rec<Connection>,
  name: string,
  raw: Record<string, unknown>,
): Promise<Told> {
  if (name === ANSWER) return tellHeld(call, connection, String(raw.id))
  // A call through “more” is unpacked and run again under the name it carries, with missing values
  // as none. When that name is “more” itself, it goes on to the ordinary lookup, or the function
  // would call itself without end.
  if (name === MORE && raw.tool !== MORE)
    return runTool(call, connection, String(raw.tool), { ...(raw.values as object) })
  const skill = skillsFor(call, connection.access).find(one => one.name === name)
  if (!skill) return { text: `This person has no tool ${name.slice(0, 60)} in VexoKX.`, failed: true }

  const slip = slipInValues(call, skill, raw)
  if (slip) return { text: slip, failed: true }

  const page = pageAt(recordSlots(skill).map(([slot]) => raw[slot]))
  const { work, links } = workOf({
    ...{ ask: call.ask, me: call.me, now: call.now, page },
    addressOf: link => pageAddress(call, link),
    whoMay: method => whoMay(call, method),
  })
  const outcome = await outcomeOf(call, skill, raw, work)
  if (outcome instanceof Unclear) return { text: questionOf(outcome) }
  // A proposal without acts counts as a lookup, so foundOf answers it and it is noted as a read.
  const isChange = 'acts' in outcome && outcome.acts.length > 0 && changes(call, skill)
  const told = isChange ? await act(call, connection, skill, outcome) : foundOf(outcome)
  if (!isChange)
    noteUse(call, connection, { action: skill.by, kind: 'read', ...(told.failed && { error: told.text }) })
  return { ...told, text: withWholeLinks(told.text) }

  /** In the app, a link leads from one page to another; outside it needs its whole address. */
  function withWholeLinks(text: string) {
    // Only targets of letters, a colon and digits are looked up: “](person:12)” gets the address
    // of links['person:12']. One that links doesn't have stays as it was.
    return text.replaceAll(/\]\(([a-z]+:\d+)\)/g, (link, target) => {
      const to = links[target]
      return to ? `](${work.address(to.page, to.params)})` : link
    })
  }
}

async function outcomeOf(
  call: ReadCall,
  skill: Skill,
  raw: Record<string, unknown>,
  work: Parameters<Skill['run']>[0],
) {
  try {
    // Record slots are emptied, because their addresses were already read into the page, which
    // readValues gets beside the values.
    const named = recordSlots(skill).map(([slot]) => [slot, undefined])
    const values = readValues(call, skill, { ...raw, ...Object.fromEntries(named) }, { page: work.page })
    // The await has to stay inside the try, or a skill that fails later would get past the catch.
    return await skill.run(work, values as never)
  } catch (error) {
    return error instanceof Unclear ? error : { refused: sentenceOf(error, skill.name) }
  }
}

function foundOf(outcome: Found | Proposal | { refused: string }): Told {
  if ('refused' in outcome) return { text: outcome.refused, failed: true }
  const { text = offerOf(outcome), isWritten } = outcome
  return { text: isWritten ? asData(text) : withMobilesAlone(text) }
}

/** Whoever only asks changes nothing: they are told what could be done. */
const offerOf = ({ acts = [] }: Partial<Proposal>) =>
  acts.length
    ? `Could be done: ${acts.map(({ title }) => titleAsData(title)).join('; ')}`
    : 'There is nothing to change.'

/** Makes the changes that a skill prepared, or has all of them wait when one must. */
async function act(
  call: ReadCall,
  connection: Rec<Connection>,
  skill: Skill,
  proposal: Proposal,
): Promise<Told> {
  if (connection.access === 'read') return { text: 'This connection may only read.', failed: true }
  const acts = proposal.acts.map(one => ({ ...one, kind: kindOf(call, one) }))
  // nobody here knows what else the app has read
  if (acts.some(one => mustWait(call, one, { auto: 'changes', isUnsure: true }))) {
    // A single act waits under its own title, several under that of the skill.
    const [only, ...others] = acts
    const title = only && !others.length ? only.title : skill.title
    const held = acts.map(({ fn, args, title, details, kind, seen }) => ({
      ...{ fn, args, title, details, kind },
      ...(seen && { seen }),
    }))
    const told = await call.ask('ai.hold', { title, acts: held })
    return { ...told, text: withFound(told.text) }
  }
  const lines = []
  for (const { fn, args, title, kind } of acts) {
    // A failure becomes a sentence instead of being thrown, so the acts after it still run, in
    // their order.
    const error = await call.ask(fn, ...(args as never)).then(
      () => undefined,
      fault => sentenceOf(fault, `${fn} for an AI app`),
    )
    noteUse(call, connection, { action: fn, kind, ...(error && { error }) })
    const named = titleAsData(title)
    lines.push(error ? { text: `${named}: ${error}`, failed: true } : { text: `Done: ${named}` })
  }
  // With one of three done this is no failure: the lines say which two went wrong.
  return {
    text: withFound(lines.map(({ text }) => text).join('\n')),
    failed: lines.every(({ failed }) => failed),
  }

  /** with what the skill looked up on the way */
  function withFound(text: string) {
    return proposal.text ? `${asData(proposal.text)}\n${text}` : text
  }
}

function questionOf({ question: { question, options } }: Unclear) {
  const choices = options.map(
    ({ label, description }) => `- ${label}${description ? ` (${description})` : ''}`,
  )
  const asked = `Nothing was done yet. Find out from the person: ${question}`
  return choices.length ? `${asked}\n${asData(choices.join('\n'))}` : asked
}

/** The page of a record that the app names by its address. */
function pageAt(addresses: unknown[]) {
  const address = String(addresses.find(Boolean) ?? '')
  // An address with “go=x&id=5” gives page “x” and params { id: '5' }; without a readable address
  // the page is “home”.
  const { go: page = 'home', ...params } = URL.canParse(address)
    ? Object.fromEntries(new URL(address).searchParams)
    : {}
  return { page, label: '', params }
}
