import { assistant } from './assistant/module'
import { kernel } from './kernel/methods'
import type { Module } from './kernel/module'
import { people } from './people/module'
import { shell } from './shell/module'

export const modules: Module[] = [kernel, shell, people, assistant]
