import { kernel } from './kernel/methods'
import type { Module } from './kernel/module'
import { people } from './people/module'

export const modules: Module[] = [kernel, people]
