import type { DocumentItem } from '../../../model/documents/hub'
import { quote } from '../../kernel/quote'
import type { Work } from '../../kernel/skill'
import { whereOpen } from '../../kernel/where-open'
import { writtenText } from '../reading/read-text'

/**
 * What the company's own policies say of something, word for word: “Sick leave of more than two days needs a note from a doctor.” A rule
 * holds for people because it was written there, also where nothing here is set up by it.
 */
export async function saidInPolicies(work: Work, words: string[], says: (sentence: string) => boolean) {
  const pages = await Promise.all(
    words.map(q =>
      whereOpen(work.ask('documents.list', { type: 'policy', q, sort: 'added', limit: MOST_READ })),
    ),
  )
  const found = new Map(pages.flatMap(page => page?.items ?? []).map(item => [item.id, item]))
  const told = await Promise.all(
    [...found.values()].map(async item => {
      const sentences = (await sentencesOf(work, item)).filter(says).slice(0, MOST_TOLD)
      const paper = work.link(item.title, 'documents.hub', { id: item.id })
      return sentences.map(sentence => `${paper} says: ${quote(sentence, LONGEST)}`)
    }),
  )
  return told.flat()
}

/** Scans take minutes to read. */
async function sentencesOf(work: Work, { id, file }: DocumentItem) {
  if (file?.mime !== 'application/pdf') return []
  const { b64 } = await work.ask('documents.open', id)
  const text = await writtenText(Buffer.from(b64, 'base64')).catch(() => '')
  return text
    .replaceAll(HEADING, '$1. ')
    .replaceAll(/\s+/g, ' ')
    .split(/(?<=[.!?।]) /u)
}

/** A short line that the next one doesn't go on with */
const HEADING = /^(.{1,50}[\p{L}\p{N}]) *\n+(?=[\p{Lu}\p{N}])/gmu

const MOST_READ = 3
const MOST_TOLD = 2
const LONGEST = 240
