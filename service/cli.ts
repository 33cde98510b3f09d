/*
 * Runs one maintenance command, chosen by the first word after the script's name, against the data
 * folder that the settings name. Commands that put back, move or undelete claim that folder before
 * they touch it, while backing up and printing a link work without a claim. What goes wrong for an
 * expected reason ends as one printed line and exit code 1, either through fail or through a
 * Refusal caught around the call.
 */
import { join, resolve } from 'node:path'
import { backUp, backupsOf, restore } from './kernel/backup'
import { claimData } from './kernel/data-claim'
import { takeBackDeletion } from './kernel/deletions'
import { say } from './kernel/log'
import { moveAway, noteMoved } from './kernel/moving'
import { closeOffice, openOffice } from './kernel/office'
import { OuterCall } from './kernel/outer-call'
import { ownFolder } from './kernel/own-folder'
import { makeOutsideLink } from './kernel/private-keys'
import { Refusal } from './kernel/refusal'
import { readSettings } from './kernel/settings'
import { modules } from './modules'
import { canEnter, membershipsHere } from './shell'

ownFolder(readSettings().data)

/**
 * The keys are the words to type, and fail lists them when none fits. Restoring is called putBack
 * here because restore is already the imported function that does the work.
 */
const commands: Record<string, (...args: string[]) => unknown> = {
  link,
  backup,
  restore: putBack,
  move,
  undelete,
}

const [name = '', ...args] = process.argv.slice(2)
const command = commands[name]
try {
  if (command) await command(...args)
  else fail(`Commands: ${Object.keys(commands).join(', ')}`)
} catch (error) {
  // A Refusal carries a message meant for whoever typed the command. Anything else is unexpected
  // and is thrown on, so its stack trace stays visible.
  if (!(error instanceof Refusal)) throw error
  fail(error.message)
}

/** Copies everything that's kept, also while VexoKX is open. */
async function backup(to?: string) {
  const office = openOffice(readSettings(), modules)
  const { data } = office.settings
  if (!office.companies.folders().length)
    fail(`Nothing was copied: there is no company in ${data}. If they are kept elsewhere, set VKX_DATA.`)
  else {
    // Without a folder the copy is named after the UTC time to the second:
    // 2026-11-28T09:05:07.123Z becomes 2026-11-28T09-05-07. Colons go because Windows doesn't
    // allow them in folder names.
    const place = to ?? join(backupsOf(data), new Date().toISOString().slice(0, 19).replaceAll(':', '-'))
    say(`Copied to ${await backUp(office, resolve(place))}`)
  }
  closeOffice(office)
}

/** Puts a copy in the place of what is there. */
function putBack(from?: string) {
  const settings = readSettings()
  const { data } = settings
  if (!from)
    return fail(
      `Say which copy: npm run restore -- <folder>. Those of the last nights are in ${backupsOf(data)}.`,
    )
  // The claim has to come before restore, which replaces the folder's content.
  if (!claimData(data)) return fail('VexoKX is open on this data. Stop it first.')
  say(`Restored. What was there before is in ${restore(settings, resolve(from), new Date())}`)
}

/** Lets a company go to another cell, or notes by its line in HAProxy's map that it went. */
async function move(number = '', cell = '') {
  const settings = readSettings()
  if (!claimData(settings.data)) return fail('VexoKX is open on this data. Stop it first.')
  const office = openOffice(settings, modules)
  try {
    // Tried first with the text as typed, since it may be a line of the map. Only when nothing was
    // noted is the argument read as a company number, to begin a move.
    const noted = noteMoved(office, number)
    if (noted) return say(`Company ${noted} works in another cell: nobody else gets its number.`)
    const { waiting, line } = await moveAway(office, Number(number), cell)
    say(
      `Now move ${waiting} to data/companies of ${cell}, and put this above all others in cells.map:\n${line}`,
    )
  } finally {
    // Runs after the early return above too, and when moveAway throws.
    closeOffice(office)
  }
}

/** Lets a company be put back from a copy that was deleted by mistake. */
async function undelete(number = '') {
  const { data } = readSettings()
  if (!claimData(data)) return fail('VexoKX is open on this data. Stop it first.')
  if (!(await takeBackDeletion(data, Number(number)))) return fail(`No company ${number} was deleted here.`)
  say(`Now put companies/${number} of a copy into ${join(data, 'companies')}, and start VexoKX.`)
}

/**
 * Sets the exit code instead of exiting, so callers still get to close the office. It doesn't stop
 * them: whoever must not go on has to return.
 */
function fail(line: string) {
  say(line)
  process.exitCode = 1
}

/** Prints a link that signs somebody in, once, within a day. */
function link(email = '') {
  const office = openOffice(readSettings(), modules)
  office.companies = office.companies.besideOthers()
  const address = email.toLowerCase()
  const call = new OuterCall(office, new Date(), { ip: '', device: '' }, '')
  // Somebody may belong to several companies; the link is for the first one they can enter.
  const [membership] = membershipsHere(call, address).filter(canEnter)
  if (membership) {
    say(
      call.enter(membership.number, inside =>
        makeOutsideLink(inside, 'sign-in', membership.member.id, { hours: 24 }),
      ),
    )
  } else if (office.accounts.companiesOf(address).some(number => office.companies.isUnready(number))) {
    // The address is known, but one of its companies isn't ready, so saying that nobody has it
    // would mislead.
    fail(
      'Their company isn’t up to date with this version yet. Restart VexoKX if it was built anew since it started, and ask again in a minute.',
    )
  } else {
    fail(`Nobody who may sign in has the address “${email}”.`)
  }
  closeOffice(office)
}
