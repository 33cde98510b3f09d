import type { Module } from '../kernel/module'
import { methods } from './methods'
import { sample } from './sample'
import { showSite } from './site-page'

/** What candidates do on the careers site; what they send lies with Hiring. */
export const careers: Module = { name: 'careers', methods, site: showSite, sample: [sample] }
