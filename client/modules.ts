import { aiApps } from './ai-apps/module'
import { assistant } from './assistant/module'
import { chat } from './chat/module'
import { compliance } from './compliance/module'
import { connectors } from './connectors/module'
import type { ClientModule } from './core/client-module'
import { documents } from './documents/module'
import { fields } from './fields/module'
import { grades } from './grades/module'
import { hiring } from './hiring/module'
import { incentives } from './incentives/module'
import { insights } from './insights/module'
import { journeys } from './journeys/module'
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

export const modules: ClientModule[] = [
  shell,
  people,
  grades,
  time,
  projects,
  notices,
  chat,
  documents,
  letters,
  signing,
  compliance,
  payroll,
  money,
  hiring,
  training,
  journeys,
  leads,
  outreach,
  incentives,
  social,
  insights,
  packs,
  notify,
  fields,
  secretarial,
  setup,
  connectors,
  assistant,
  aiApps,
  operator,
]
