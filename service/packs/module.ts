/*
 * Answers the calls about industry packs: two reads describe the packs of the library, two changes
 * add one to the company or take it out again. An id that comes with a call is turned into a pack
 * by needPack first, so the functions behind the methods get a pack and not a bare id. List and
 * detail build on the same two helpers, so they can't differ in a pack's name or stages.
 */
import { z } from 'zod'
import type { PackMethods } from '../../model/packs/methods'
import type { IndustryPackDetail, IndustryPackList } from '../../model/packs/pack'
import { ADDS_PACKS, SEES_PACKS } from '../../model/packs/rights'
import { as, id } from '../kernel/arguments'
import type { ReadCall } from '../kernel/call'
import { change, type MethodsOf, read } from '../kernel/method'
import type { Module } from '../kernel/module'
import { refuse } from '../kernel/refusal'
import { addPack, removePack } from './add-pack'
import { filingsOf } from './filings'
import { joiningSteps } from './joining'
import type { Pack } from './library/pack'
import { PACKS } from './library/packs'
import { chosenPacks, PackChoices } from './pack-choices'

const pack = id('pack')

const methods: MethodsOf<PackMethods> = {
  'packs.list': read({ title: 'See the industry packs', may: SEES_PACKS, takes: [], run: packList }),
  'packs.get': read({
    title: 'Open an industry pack',
    may: SEES_PACKS,
    takes: [pack],
    // The call is dropped here: a detail comes from the library alone and says nothing of what the
    // company chose.
    run: (_call, id) => packDetail(needPack(id)),
  }),
  'packs.apply': change({
    title: 'Add an industry pack',
    may: ADDS_PACKS,
    takes: [pack, as('options', z.strictObject({}))],
    // The options must be an object without keys, as strictObject refuses unknown ones, and they
    // go no further than this check.
    run: (call, id) => addPack(call, needPack(id)),
  }),
  'packs.remove': change({
    title: 'Remove an industry pack',
    may: ADDS_PACKS,
    takes: [pack],
    run: (call, id) => removePack(call, needPack(id)),
  }),
}

export const packs: Module = { name: 'packs', methods, kinds: [PackChoices] }

const needPack = (wanted: string) =>
  PACKS.find(({ id }) => id === wanted) ??
  refuse('There is no such pack any more. Open the list again.', 'notfound')

function packList(call: ReadCall): IndustryPackList {
  return {
    packs: PACKS.map(pack => ({
      ...about(pack),
      group: pack.group,
      counts: {
        obligations: pack.filings.length,
        stages: stagesOf(pack).length,
        journey: joiningSteps(pack).length,
      },
    })),
    chosen: chosenPacks(call),
  }
}

function packDetail(pack: Pack): IndustryPackDetail {
  // With the style 'direct' the meeting word goes out empty, whatever the pack says.
  const { style, word, sources } = pack.sales
  const { documents, trainings } = pack.people
  return {
    ...about(pack),
    obligations: filingsOf(pack),
    pipeline: {
      meeting_word: style === 'direct' ? '' : word,
      stages: stagesOf(pack),
      sources_of_leads: sources,
    },
    people: { documents, trainings, journey: joiningSteps(pack).map(({ t }) => ({ t })) },
  }
}

const about = ({ id, name, blurb, segments, icon }: Pack) => ({ id, name, blurb, segments, icon })

/** As Leads shows them, with the customers at the end. */
const stagesOf = ({ sales: { journey } }: Pack) => [
  ...journey.phases,
  { id: 'customer', t: journey.customer.t ?? '', goal: journey.customer.goal ?? '' },
]
