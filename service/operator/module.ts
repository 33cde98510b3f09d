import { sendFromUs } from '../kernel/mail-from-us'
import type { Module } from '../kernel/module'
import { tellOfMissed } from './change-state'
import { methods } from './methods'

/** For those who run VexoKX: they see and steer what lies around the companies, never what lies in one. */
export const operator: Module = {
  name: 'operator',
  methods,
  jobs: [sendFromUs],
  on: { 'mails.missed': tellOfMissed },
}
