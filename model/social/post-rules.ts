import { NETWORK_ORDER, SOCIAL_NETWORKS, type SocialNetwork } from './networks'
import type { PostDraft, SocialPicture } from './post'

type Written = Pick<PostDraft, 'body' | 'tweaks' | 'media'>

/** What a network gets: its own version, where that says anything, else what was written for all. */
export function versionText(network: SocialNetwork, { body, tweaks }: Pick<Written, 'body' | 'tweaks'>) {
  const own = tweaks[network]?.text ?? ''
  return (own.trim() ? own : body).trim()
}

/** As the network counts. */
export const postLength = (network: SocialNetwork, text: string) =>
  network === 'x' ? xWeightedLength(text) : [...text].length

const LINK = /https?:\/\/\S*/g
const LINK_LENGTH = 23

/** Links count alike; letters of Latin, Bangla and the like one, all others two. */
export function xWeightedLength(text: string) {
  const links = text.match(LINK)?.length ?? 0
  const rest = [...text.replaceAll(LINK, '')]
  return (
    links * LINK_LENGTH + rest.reduce((sum, letter) => sum + (isLight(letter.codePointAt(0) ?? 0) ? 1 : 2), 0)
  )
}

const isLight = (code: number) =>
  code <= 0x10ff ||
  (code >= 0x2000 && code <= 0x200d) ||
  (code >= 0x2010 && code <= 0x201f) ||
  (code >= 0x2032 && code <= 0x2037)

export const isTooLong = (network: SocialNetwork, post: Pick<Written, 'body' | 'tweaks'>) =>
  postLength(network, versionText(network, post)) > SOCIAL_NETWORKS[network].max

/** Each once, in the order of all lists; an account that is gone reaches none. */
export function networksOfTargets(
  targets: readonly string[],
  accounts: readonly { id: string; network: SocialNetwork }[],
): SocialNetwork[] {
  const reached = new Set(
    targets.map(target => (target === 'reddit' ? target : accounts.find(({ id }) => id === target)?.network)),
  )
  return NETWORK_ORDER.filter(network => reached.has(network))
}

const TITLE_OF_PIN = 100

/** What keeps a post from going to a network. */
export function postProblems(network: SocialNetwork, draft: Written): string[] {
  const { label, max, pictures, ...rules } = SOCIAL_NETWORKS[network]
  const text = versionText(network, draft)
  const length = postLength(network, text)
  const count = draft.media.length
  const { title = '', subreddit = '' } = draft.tweaks[network] ?? {}
  return [
    ...(!text && !count ? [`${label}: write something or add a picture.`] : []),
    ...(length > max
      ? [`${label}: ${length.toLocaleString()} characters, ${max.toLocaleString()} at most.`]
      : []),
    ...('needsPicture' in rules && !count ? [`${label} needs a picture.`] : []),
    ...(network !== 'reddit' && count > pictures ? [`${label} takes ${pictures} pictures at most.`] : []),
    ...(network === 'pinterest' && title.length > TITLE_OF_PIN
      ? [`Pinterest: the title is ${TITLE_OF_PIN} characters at most.`]
      : []),
    ...(network === 'reddit' && !/^\w{2,21}$/.test(subredditName(subreddit))
      ? ['Reddit: say which subreddit (the name after r/).']
      : []),
    ...(network === 'reddit' && !title.trim() ? ['Reddit: give the post a title.'] : []),
  ]
}

export const subredditName = (typed: string) => typed.trim().replace(/^\/?r\//i, '')

/** The network's bounds, and what no eye sees beyond them. */
const HARDLY = 0.01

/** What a network will do to pictures; it keeps no post back. */
export function pictureRatioNotes(
  network: SocialNetwork,
  { media }: { media: readonly SocialPicture[] },
): string[] {
  const { label, ...rules } = SOCIAL_NETWORKS[network]
  if (!('ratio' in rules)) return []
  const [least, most] = rules.ratio
  const cropped = media.filter(
    ({ w, h }) => w && h && (w / h < least - HARDLY || w / h > most + HARDLY),
  ).length
  if (!cropped) return []
  const which = cropped === 1 ? 'one picture' : `${cropped} pictures`
  return [
    `${label} shows pictures between portrait 4:5 and landscape 1.91:1; ${which} will be cropped by Instagram.`,
  ]
}
