import type { ClientModule } from '../core/client-module'

export const assistant: ClientModule = { name: 'assistant', areas: ['settings'], pages: {} }
