import type { Module } from '../kernel/module'
import { methods } from './methods'
import { Choices, Confirmations, Conversations, Deeds, Messages, Uses } from './records'
import { streams } from './streams'

export const assistant: Module = {
  name: 'assistant',
  methods,
  streams,
  kinds: [Conversations, Messages, Confirmations, Uses, Deeds, Choices],
}
