import { sendMail } from '../kernel/mail'
import type { Module } from '../kernel/module'
import { methods } from './methods'
import { sample } from './sample'
import { Starts } from './start'

export const shell: Module = { name: 'shell', methods, kinds: [Starts], jobs: [sendMail], sample }
