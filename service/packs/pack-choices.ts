import { SEES_PACKS } from '../../model/packs/rights'
import type { ReadCall } from '../kernel/call'
import { seenWith } from '../kernel/rights'
import { kind } from '../kernel/store/kind'

/** A pack that the company added. */
interface PackChoice {
  /** id of its joining journey, which may be gone */
  journey: string
  /** obligations of the compliance library that it switched on; absent for those added before it was noted */
  rules?: string[]
  by: string
  at: string
}

/** By the id of the pack. */
export const PackChoices = kind<PackChoice>('pack_choice', { area: 'packs', seenBy: seenWith(SEES_PACKS) })

export const chosenPacks = (call: ReadCall) =>
  call
    .records(PackChoices)
    .find()
    .map(({ id }) => id)
