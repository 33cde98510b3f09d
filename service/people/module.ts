import type { Module } from '../kernel/module'
import { boot } from './boot'
import { members } from './members'
import { methods } from './methods'
import { People } from './people'
import { sample } from './sample'

export const people: Module = { name: 'people', methods, kinds: [People], members, boot, sample }
