/*
 * Finds the draft that somebody wants to send out and builds the card that publishes it.
 * `postNotice` picks from `ownDrafts` and hands its choice to `posting`. The drafting skill comes
 * in by the other two exports: `draftThatSays` finds a draft with the same words, and `posting`
 * then offers that one instead of a second.
 */
import type { SentNotice } from '../../../model/notices/notice'
import { normText, upperFirst } from '../../../model/words'
import {
  act,
  type Found,
  type Proposal,
  skill,
  someText,
  Unclear,
  undoBy,
  type Work,
} from '../../kernel/skill'

export const postNotice = skill({
  name: 'notice_post',
  title: 'Post a notice that you drafted',
  module: 'core',
  by: 'notices.publish',
  asked: ['Post my draft of the notice', 'Publish my notice', 'Post the draft', 'আমার নোটিশের খসড়া পোস্ট করো'],
  hears: text => (POST_IT.test(text) ? {} : undefined),
  takes: { what: someText('its title, where there are several') },
  async run(work, { what }) {
    const drafts = await ownDrafts(work)
    // The first in the list is taken for the latest, so this depends on the order in which they
    // arrive. `what` must equal a title exactly, as the labels offered below do.
    const [latest, ...others] = what ? drafts.filter(({ title }) => title === what) : drafts
    const page = work.link('Notices', 'notices', { tab: 'sent' })
    if (!latest) return { text: `No draft of yours waits to be posted: see ${page}.` }
    // "post it" is about what they just wrote, and about nothing that lay there for days
    if (others.length && work.now.getTime() - Date.parse(latest.createdAt) > JUST_NOW)
      throw new Unclear('what', {
        question: 'Which notice?',
        options: drafts.slice(0, MOST_OFFERED).map(({ title }) => ({ label: title })),
      })
    return posting(work, latest)
  },
})

/**
 * One hour in milliseconds, and how many titles are offered. With three drafts, a latest one of 50
 * minutes is taken at once; at 70 minutes the question comes.
 */
const [JUST_NOW, MOST_OFFERED] = [3_600_000, 6]

/**
 * Tied to both ends: “ok, post it now” fits, “post it on Friday” doesn't.
 */
const POST_IT =
  /^(?:(?:now|please|pls|ok|okay|yes|and|so|then)[\s,]+)*(?:post|publish) (?:it|this|that|(?:(?:the|my|this|that) )?(?:notice|draft|announcement))(?: (?:now|please|pls))*[\s.!]*$/i

const ownDrafts = async (work: Work) =>
  (await work.ask('notices.sent', { show: 'planned' })).items.filter(
    ({ mine, status }) => mine && status === 'draft',
  )

/** Whoever says it again wants no second one. */
export const draftThatSays = async (work: Work, body: string) =>
  (await ownDrafts(work)).find(draft => sameText(draft.body || draft.title) === sameText(body))

/**
 * One closing full stop or দাঁড়ি makes no difference between two texts.
 */
const sameText = (text: string) => normText(text.replace(/[.।]$/, ''))

export const OWNER_APPROVES = 'An owner approves it before it goes out'
export const GOES_OUT_LATER = 'It goes out once an owner has approved it.'

/** A card that sends it out, or where to choose its readers first. */
export function posting(work: Work, { id, title, body, audienceText }: SentNotice): Proposal | Found {
  // Publishing passes only the id, so the readers must already be saved with the draft.
  if (!audienceText)
    return {
      text: `Your draft ${work.link(title, 'notices', { sent: id })} is for nobody yet. Open it, choose whom it is for, and post it there.`,
      isWritten: true,
    }
  const isOwner = work.me.role === 'owner'
  return {
    acts: [
      act('notices.publish', [id], {
        title: `Post the notice “${title}”`,
        details: [
          { k: 'Text', v: body || title },
          { k: 'For', v: upperFirst(audienceText) },
          ...(isOwner ? [] : [{ k: 'Then', v: OWNER_APPROVES }]),
        ],
        show: { page: 'notices', params: { sent: id } },
        weight: 'danger',
        ...(!isOwner && { next: GOES_OUT_LATER }),
        undo: { ...undoBy('notices.withdraw', [id]), isOwnAlone: true },
      }),
    ],
  }
}
