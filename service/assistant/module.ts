import type { Module } from '../kernel/module'
import { streams } from './streams'

export const assistant: Module = { name: 'assistant', methods: {}, streams }
