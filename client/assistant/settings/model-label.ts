import { upperFirst } from '../../../model/words'

/** How a model is called, and who makes it, from the id that its provider gives it. */
export function modelLabel(id: string) {
  const colon = id.indexOf(':')
  const provider = id.slice(0, Math.max(0, colon))
  const short = id
    .slice(colon + 1)
    .split('/')
    .at(-1) as string

  if (/^gemini/i.test(short)) {
    const words = short.replace(/-preview.*$/i, '').split('-')
    return { name: words.filter(Boolean).map(upperFirst).join(' '), maker: 'Google' }
  }
  if (/deepseek/i.test(short))
    return {
      name: short.replace(/-\d{4}$/, '').replaceAll('-', ' '),
      maker: provider === 'deepinfra' ? 'DeepSeek via DeepInfra' : 'DeepSeek',
    }
  return { name: short.replaceAll('-', ' '), maker: provider || 'Other' }
}
