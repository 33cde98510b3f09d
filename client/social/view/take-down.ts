/*
 * Writes the texts around a take-down: the question before it, and the message after it, built
 * from the result for each send.
 */
import type { TakenDown } from '../../../model/social/methods'
import { SOCIAL_NETWORKS, type SocialNetwork } from '../../../model/social/networks'
import type { SocialSend } from '../../../model/social/post'
import type { AskRequest } from '../../ui/ask'

/**
 * Networks where the reader has to remove the post themselves.
 */
const BY_HAND: SocialNetwork[] = ['instagram', 'reddit']

export function takeDownQuestion(live: SocialSend[]): AskRequest {
  // The sends fall into three groups without overlap, and the networks by hand go first. Of a sent
  // Instagram post, an unknown one elsewhere and a sent one elsewhere, each lands in its own group
  // and adds its own sentence. An unknown Instagram post counts as by hand, not as unclear.
  const byHand = live.filter(({ network }) => BY_HAND.includes(network))
  const others = live.filter(send => !byHand.includes(send))
  const unclear = others.filter(({ status }) => status === 'unknown')
  const byUs = others.filter(send => !unclear.includes(send))
  const body = [
    byUs.length > 0 && `It's removed from ${labelsOf(byUs).join(', ')} now.`,
    byHand.length > 0 &&
      `${labelsOf(byHand).join(' and ')} ${labelsOf(byHand).length > 1 ? "don't" : "doesn't"} let apps remove posts: you remove it there yourself, and VexoKX shows you how.`,
    unclear.length > 0 &&
      `Nobody knows whether it's on ${labelsOf(unclear).join(' and ')}: look there, and remove it yourself if it is.`,
    'The copy here stays until you delete it.',
  ]
  return {
    title: 'Take this post down?',
    body: body.filter(Boolean).join(' '),
    ...{ confirm: 'Take it down', tone: 'danger' },
  }
}

/**
 * Two accounts on one network give its label once. The count of labels, not of sends, therefore
 * picks "doesn't" or "don't".
 */
const labelsOf = (sends: SocialSend[]) => [
  ...new Set(sends.map(({ network }) => SOCIAL_NETWORKS[network].label)),
]

/**
 * One failure outweighs the rest: the message then lists the failed networks and doesn't mention
 * what has to be removed by hand.
 */
export function howItWent(results: TakenDown[]) {
  const failed = results.filter(({ how }) => how === 'failed')
  if (failed.length)
    return {
      isWhole: false,
      text: [
        ...failed.map(({ network, error }) => `${SOCIAL_NETWORKS[network].label}: ${error}`),
        'Try again to take down what is left.',
      ].join(' '),
    }
  const isByHand = results.some(({ how }) => how === 'manual')
  return {
    isWhole: true,
    text: isByHand
      ? 'Taken down. Remove it by hand where it says so below.'
      : 'Taken down from every network.',
  }
}
