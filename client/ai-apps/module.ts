/*
 * Tells the client about the AI apps page: how its code is loaded, where it sits in settings and
 * what search finds it by.
 */
import type { ClientModule, Need } from '../core/client-module'

/**
 * Lets people through while nothing is known about `ai`; after that, either being able to connect
 * or managing is enough.
 */
const MAY_SEE: Need = (_person, { ai }) => !ai || ai.canConnect || ai.manage

const SEARCHED: { label: string; words: string; params: Record<string, string> }[] = [
  { label: 'AI apps', words: 'assistant mcp connect llm', params: {} },
  { label: 'Claude', words: 'ai app claude code anthropic', params: { app: 'claude' } },
  { label: 'ChatGPT', words: 'ai app openai gpt', params: { app: 'chatgpt' } },
  { label: 'Gemini', words: 'ai app google', params: { app: 'gemini' } },
  { label: 'Perplexity', words: 'ai app', params: { app: 'perplexity' } },
]

/**
 * Search places follow the order of SEARCHED: 33 for 'AI apps', 33.1 for Claude, up to 33.4 for
 * Perplexity.
 */
export const aiApps: ClientModule = {
  name: 'ai-apps',
  pages: {
    ai: { followsAddress: true, load: () => import('./ai-apps-page').then(({ ClaudePage }) => ClaudePage) },
  },
  subpages: { ai: { under: 'settings.connectors', noun: 'AI apps', need: MAY_SEE } },
  search: {
    pages: SEARCHED.map((row, place) => ({ ...row, at: 33 + place / 10, page: 'ai', need: MAY_SEE })),
  },
}
