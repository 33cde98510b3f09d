/*
 * Hands the kernel one value that ties together what the assistant consists of: its methods,
 * streams, record kinds, jobs, event handlers and skills. Three of the events pass what is known
 * of an erased or forgotten person to forgetErased, while erased.together begins forgetSaid and
 * forgetDone, whose search functions also run as jobs.
 */
import type { Module } from '../kernel/module'
import { indexOf } from './engine/reading/skill-index'
import { forgetErased, lookForErased } from './forget/forget-erased'
import { forgetDone, forgetSaid } from './forget/forget-said'
import { methods } from './methods'
import { noteUse } from './platform/note-use'
import { Choices, Confirmations, Conversations, Deeds, Erased, Messages } from './records'
import { CompanySettings } from './settings/company-settings'
import { sampleUsage } from './settings/sample-usage'
import { settingsMethods } from './settings/settings-methods'
import { sumUpEarlier, sumUpShare } from './settings/sum-up-ever'
import { ModelSums, UseSums, Uses } from './settings/usage-records'
import { skills } from './skills'
import { streams } from './streams'

/**
 * Where both spread objects hold the same key, settingsMethods wins, since it is spread last.
 */
export const assistant: Module = {
  name: 'assistant',
  methods: { ...methods, ...settingsMethods },
  streams,
  sample: [sampleUsage],
  kinds: [
    Conversations,
    Messages,
    Confirmations,
    Uses,
    UseSums,
    ModelSums,
    Deeds,
    Choices,
    CompanySettings,
    Erased,
  ],
  jobs: [sumUpShare, lookForErased, forgetSaid.search, forgetDone.search],
  on: {
    'lead.erased': (call, { known }) => forgetErased(call, known),
    'application.erased': (call, { known }) => forgetErased(call, known),
    'person.forgetting': (call, { known, person }) => forgetErased(call, known, person),
    'erased.together'(call, erased) {
      forgetSaid.begin(call, erased)
      forgetDone.begin(call, erased)
    },
  },
  catchUp: { 'assistant.ever': sumUpEarlier },
  outline: { of: [Uses], note: noteUse },
  skills,
  // void drops what indexOf returns, so the hook itself returns nothing.
  readAhead: call => void indexOf(call.modules.skills),
}
