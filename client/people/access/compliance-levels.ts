/*
 * Holds the words for Compliance levels and the request that gives one to a person.
 */
import {
  COMPLIANCE_PRESETS,
  type ComplianceLevel,
  type CompliancePreset,
} from '../../../model/people/access-levels'
import { rpc } from '../../core/rpc'

/**
 * As a Record over the level type, it won't compile if a new level has no label.
 */
export const COMPLIANCE_LABELS: Record<ComplianceLevel, string> = {
  off: 'Off',
  L1: 'Own tasks',
  L2: 'All tasks',
  L3: 'Full',
  custom: 'Custom',
  all: 'Everything',
}

export const COMPLIANCE_ABOUT: Record<ComplianceLevel, string> = {
  off: 'No Compliance and no salary.',
  L1: 'Their own tasks: updates, uploads, notes.',
  L2: 'Every task: adds, assigns, moves dates, collects documents.',
  L3: 'Everything in Compliance, salary and company secretarial included.',
  custom: 'Only the switches you pick below.',
  all: 'Owners have everything.',
}

/**
 * Presets only; the section for one person adds "custom" itself.
 */
export const COMPLIANCE_CHOICES = COMPLIANCE_PRESETS.map(level => [level, COMPLIANCE_LABELS[level]] as const)

/** "Compliance full", for a line about somebody or a role; empty without any. */
export const complianceWords = (level: ComplianceLevel) =>
  level === 'off' ? '' : `Compliance ${COMPLIANCE_LABELS[level].toLowerCase()}`

/**
 * Off has a request of its own, which takes the access away; other levels go as a preset, such as
 * { preset: 'L2' }.
 */
export const setComplianceLevel = (person: string, level: CompliancePreset) =>
  level === 'off'
    ? rpc('legacy:apiKxAccessSet', person, false)
    : rpc('legacy:apiKxPermsSet', person, { preset: level })
