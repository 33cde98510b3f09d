import type { Module } from '../kernel/module'
import { Choices, Confirmations, Conversations, Deeds, Messages, Uses } from './records'
import { skills } from './skills'
import { streams } from './streams'

export const assistant: Module = {
  name: 'assistant',
  methods: {},
  streams,
  skills,
  kinds: [Conversations, Messages, Confirmations, Uses, Deeds, Choices],
}
