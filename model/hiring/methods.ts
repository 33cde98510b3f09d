/*
 * Gathers the method signatures of hiring's separate areas into one interface, and their traits
 * into one object. Each area declares its own methods and traits, so a new one has to be added in
 * both places here.
 */
import type { JobGradeMethods } from '../grades/job-grade'
import type { Traits } from '../traits'
import { type ApplicationMethods, applicationTraits } from './application-methods'
import { type CallMethods, callTraits } from './call-methods'
import { type ContractHelpMethods, contractHelpTraits } from './contract-help-methods'
import { type ContractMethods, contractTraits } from './contract-methods'
import { type JobMethods, jobTraits } from './job-methods'
import { type JoinContractMethods, joinContractTraits } from './join-document'
import { type LinkMethods, linkTraits } from './link-methods'
import { type HiringNumbersMethods, hiringNumbersTraits } from './numbers-methods'

export interface HiringMethods
  extends ApplicationMethods,
    CallMethods,
    ContractHelpMethods,
    ContractMethods,
    HiringNumbersMethods,
    JobGradeMethods,
    JobMethods,
    JoinContractMethods,
    LinkMethods {}

/**
 * Spread from left to right, so if two areas used the same key the later one would win.
 * `satisfies` checks the whole while each trait keeps its literal type.
 */
export const hiringTraits = {
  ...applicationTraits,
  ...callTraits,
  ...contractHelpTraits,
  ...contractTraits,
  ...hiringNumbersTraits,
  ...jobTraits,
  ...joinContractTraits,
  ...linkTraits,
} as const satisfies Traits<HiringMethods>
