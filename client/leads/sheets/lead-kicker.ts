import type { Lead } from '../../../model/leads/lead'

/** Whom a sheet is about, and what else tells them apart. */
export const leadKicker = ({ name }: Pick<Lead, 'name'>, more: string) =>
  [name, more].filter(Boolean).join(' · ')

/** How far a lead is, without the number of the stage. */
export const stageWords = ({ stage }: Pick<Lead, 'stage'>) => stage.replace(/^\d · /, '')
