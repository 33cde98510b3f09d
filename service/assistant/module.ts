import type { Module } from '../kernel/module'
import { indexOf } from './engine/reading/skill-index'
import { methods } from './methods'
import { noteUse } from './platform/note-use'
import { Choices, Confirmations, Conversations, Deeds, Messages } from './records'
import { CompanySettings } from './settings/company-settings'
import { sampleUsage } from './settings/sample-usage'
import { settingsMethods } from './settings/settings-methods'
import { sumUpEarlier, sumUpShare } from './settings/sum-up-ever'
import { ModelSums, UseSums, Uses } from './settings/usage-records'
import { skills } from './skills'
import { streams } from './streams'

export const assistant: Module = {
  name: 'assistant',
  methods: { ...methods, ...settingsMethods },
  streams,
  sample: [sampleUsage],
  kinds: [Conversations, Messages, Confirmations, Uses, UseSums, ModelSums, Deeds, Choices, CompanySettings],
  jobs: [sumUpShare],
  catchUp: { 'assistant.ever': sumUpEarlier },
  outline: { of: [Uses], note: noteUse },
  skills,
  readAhead: call => void indexOf(call.modules.skills),
}
