/*
 * Gathers the service's modules into one array, which is handed to the opening of the office and
 * to the server's module set, and walked when large companies are read ahead. Importing a module
 * isn't enough: one that is missing from the array reaches none of the three.
 */
import { aiApps } from './ai-apps/module'
import { assistant } from './assistant/module'
import { careers } from './careers/module'
import { chat } from './chat/module'
import { compliance } from './compliance/module'
import { connectors } from './connectors/module'
import { documents } from './documents/module'
import { fields } from './fields/module'
import { grades } from './grades/module'
import { hiring } from './hiring/module'
import { incentives } from './incentives/module'
import { insights } from './insights/module'
import { journeys } from './journeys/module'
import { kernel } from './kernel/methods'
import type { Module } from './kernel/module'
import { leads } from './leads/module'
import { letters } from './letters/module'
import { money } from './money/module'
import { notices } from './notices/module'
import { notify } from './notify/module'
import { operator } from './operator/module'
import { outreach } from './outreach/module'
import { packs } from './packs/module'
import { payroll } from './payroll/module'
import { people } from './people/module'
import { projects } from './projects/module'
import { secretarial } from './secretarial/module'
import { setup } from './setup/module'
import { shell } from './shell/module'
import { signing } from './signing/module'
import { social } from './social/module'
import { time } from './time/module'
import { training } from './training/module'
import { undo } from './undo/module'

/**
 * The order counts for reading ahead: for one large company after another, the start walks this
 * array from the top and waits for each answer before it asks for the next. Entries without
 * `readAhead` are passed over, and those with `streams` are asked as long work.
 */
export const modules: Module[] = [
  kernel,
  people,
  shell,
  notify,
  undo,
  time,
  documents,
  signing,
  letters,
  fields,
  projects,
  chat,
  notices,
  grades,
  hiring,
  careers,
  training,
  journeys,
  leads,
  incentives,
  outreach,
  social,
  compliance,
  payroll,
  money,
  secretarial,
  insights,
  packs,
  setup,
  connectors,
  assistant,
  aiApps,
  operator,
]
