/*
 * Keeps the presets in one list and answers from it: a preset by its key, cards with counts, and
 * the same cards with tracks, notes and sources. It also finds the legal minimum of an earlier
 * time, and tells whether a preset has moved on since a framework was adopted. The key ties a
 * framework to its preset, so changing a key cuts that link.
 */
import type { GradePreset } from '../../../model/grades/framework'
import { levelsOf } from '../../../model/grades/levels'
import { refuseUnseen } from '../../kernel/refusal'
import { companyLadder } from './company-ladder'
import { garments } from './garments'
import { governmentScale } from './government-scale'
import { ngoLadder } from './ngo-ladder'
import type { Preset } from './preset'

const PRESETS = [companyLadder, garments, governmentScale, ngoLadder]

export const presetOf = (key: string) => PRESETS.find(preset => preset.key === key) ?? refuseUnseen()

export const presetCards = (): GradePreset[] => PRESETS.map(cardOf)

export const presetsInFull = (): GradePreset[] =>
  PRESETS.map(preset => {
    const { tracks, notes, sources } = preset.data
    return { ...cardOf(preset), data: { tracks, notes, sources } }
  })

function cardOf({ key, kind, name, summary, effectiveFrom, data }: Preset): GradePreset {
  const levels = levelsOf(data)
  const counted = (status: string) => levels.filter(level => level.status === status).length
  return {
    key,
    kind,
    name,
    summary,
    effectiveFrom,
    counts: {
      levels: levels.length,
      verified: counted('verified'),
      derived: counted('derived'),
      toComplete: levels.filter(({ todo }) => todo).length,
    },
  }
}

/** The legal minimum of a level on a day before the version that a framework follows; none where it isn't known. */
export const formerFloor = (key: string, code: string, day: string) =>
  PRESETS.find(preset => preset.key === key)?.before?.findLast(({ effectiveFrom }) => effectiveFrom <= day)
    ?.floors[code] ?? null

/** What came out since a framework was adopted. */
export function newerPreset({ presetKey, presetVersion }: { presetKey: string; presetVersion: string }) {
  const preset = PRESETS.find(({ key }) => key === presetKey)
  // An unknown key ends like a version that is the same or older: with undefined.
  if (!preset || !isNewerVersion(preset.version, presetVersion)) return undefined
  const { name, version, effectiveFrom } = preset
  return { name, version, effectiveFrom }
}

/**
 * Numbers within the text compare by value, so "10" is newer than "9", which plain text order
 * would turn round. Equal versions give false.
 */
export const isNewerVersion = (one: string, other: string) =>
  one.localeCompare(other, 'en', { numeric: true }) > 0
