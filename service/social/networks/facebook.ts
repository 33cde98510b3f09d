/*
 * Speaks to Meta's Graph API for Facebook pages and the Instagram accounts linked to them. One
 * sign-in covers both: `open` gets a token for the person, `places` uses it to list pages with a
 * token each, and posting and removing work with the page's token alone. A Facebook post goes out
 * in one request once its pictures are uploaded, while Instagram needs a container that is ready
 * before it can be published.
 */
import { setTimeout as wait } from 'node:timers/promises'
import { Declined } from '../../kernel/outside/ask-service'
import { listAt, numberAt, textAt } from '../../kernel/outside/loose'
import { askMeta, listOfMeta, META_VERSION } from '../../kernel/outside/meta'
import { bearer, type NetworkService, type Place, type ReadyPost } from './network-service'

const SCOPES = [
  ...['pages_show_list', 'pages_read_engagement', 'pages_manage_posts', 'business_management'],
  ...['instagram_basic', 'instagram_content_publish'],
].join(',')

/** Pages, and the Instagram accounts that belong to them. */
export function facebook(
  site = 'https://www.facebook.com',
  api = 'https://graph.facebook.com',
): NetworkService {
  // Takes the name first, so that the two askers below differ only in the network they name to
  // `askMeta`.
  const asking = (name: string) => (token: string, path: string, json?: unknown, method?: 'DELETE') =>
    askMeta(name, `${api}/${META_VERSION}${path}`, { headers: bearer(token), json, method })
  const ask = asking('Facebook')
  const askInstagram = asking('Instagram')

  return {
    needs:
      'Somebody who manages your Facebook page signs in. A linked Instagram business account comes along.',
    signInAt: ({ keys, back, state }) =>
      `${site}/${META_VERSION}/dialog/oauth?${new URLSearchParams({
        ...{ client_id: keys.id, redirect_uri: back, state, response_type: 'code', scope: SCOPES },
      })}`,

    /** The first token lives an hour or two; pages that are read with the long one have no end. */
    async open({ id, secret }, { code, back }) {
      // Both exchanges go to the same address with the app's id and secret; only the added fields
      // tell them apart.
      const exchange = async (fields: Record<string, string>) => {
        const query = new URLSearchParams({ client_id: id, client_secret: secret, ...fields })
        return askMeta('Facebook', `${api}/${META_VERSION}/oauth/access_token?${query}`)
      }
      const short = textAt(await exchange({ redirect_uri: back, code }), 'access_token')
      const long = await exchange({ grant_type: 'fb_exchange_token', fb_exchange_token: short })
      // No refresh token is among these, so `keepSignIn` takes the link's end from `endOf`, and
      // once that has passed the link counts as broken until somebody signs in again.
      return { token: textAt(long, 'access_token'), seconds: numberAt(long, 'expires_in') }
    },

    async places(token) {
      const fields =
        'id,name,access_token,tasks,picture{url},instagram_business_account{id,username,profile_picture_url}'
      const pages = await listOfMeta(after =>
        ask(token, `/me/accounts?${new URLSearchParams({ fields, limit: '100', ...after })}`),
      )
      // A page can yield no place, one or two, so the lists are flattened.
      const places = pages.flatMap(placesOf)
      return { name: places[0]?.name ?? '', places }
    },

    // The person's token goes unused, as each place carries the token of its page.
    post: (place, _token, post) =>
      place.network === 'instagram' ? postOnInstagram(place, post) : postOnPage(place, post),

    async remove({ token = '' }, _token, ref) {
      await ask(token, `/${ref}`, undefined, 'DELETE')
    },
  }

  async function postOnPage({ remote, token = '' }: Place, { text, pictures }: ReadyPost) {
    const media = []
    // Each picture is uploaded unpublished, and the post then refers to it by id. Going one at a
    // time keeps the ids in the order of the pictures, and a failed upload stops everything before
    // the post exists.
    for (const { url, alt } of pictures) {
      const hidden = { url, published: false, ...(alt && { alt_text_custom: alt }) }
      media.push({ media_fbid: textAt(await ask(token, `/${remote}/photos`, hidden), 'id') })
    }
    const posted = await ask(token, `/${remote}/feed`, {
      message: text,
      ...(media.length && { attached_media: media }),
    })
    const ref = textAt(posted, 'id')
    return { ref, url: `https://www.facebook.com/${ref}` }
  }

  /** It fetches the pictures itself, and takes its time. */
  async function postOnInstagram({ remote, token = '' }: Place, { text, pictures }: ReadyPost) {
    // Creates a container, which holds content without showing it to anybody, and returns its id.
    const hold = async (fields: object) => textAt(await askInstagram(token, `/${remote}/media`, fields), 'id')
    const one = ({ url, alt }: ReadyPost['pictures'][number]) => ({
      image_url: url,
      ...(alt && { alt_text: alt }),
    })
    const [first] = pictures
    const children = []
    // Three pictures make four containers: one for each, then a carousel that lists their ids. A
    // single picture goes straight into the one container, together with the text.
    if (pictures.length > 1)
      for (const picture of pictures) children.push(await hold({ ...one(picture), is_carousel_item: true }))
    const container = children.length
      ? await hold({ media_type: 'CAROUSEL', children: children.join(','), caption: text })
      : await hold({ ...(first && one(first)), caption: text })
    // Instagram refuses to publish a container it hasn't finished, so this wait can't be left out.
    await isReady(token, container)
    const ref = textAt(
      await askInstagram(token, `/${remote}/media_publish`, { creation_id: container }),
      'id',
    )
    // it is out: where it stands is no reason to call that unclear
    const posted = await askInstagram(token, `/${ref}?fields=permalink`).catch(() => ({}))
    return { ref, url: textAt(posted, 'permalink') }
  }

  async function isReady(token: string, container: string) {
    // Adds up the pauses only, not the time the requests take: 60,000 by 2,000 gives at most 30
    // questions, and the whole can last longer than a minute.
    for (let waited = 0; waited < LONGEST_WAIT; waited += PAUSE) {
      const status = textAt(await askInstagram(token, `/${container}?fields=status_code`), 'status_code')
      if (status === 'FINISHED') return
      // A container in either state won't recover, so the loop ends early and shares the refusal
      // below with a wait that ran out.
      if (status === 'ERROR' || status === 'EXPIRED') break
      await wait(PAUSE)
    }
    // Thrown before `media_publish` is asked for, so this attempt has put nothing out.
    throw new Declined('Instagram couldn’t read the pictures. Try again in a while.')
  }
}

const LONGEST_WAIT = 60_000
const PAUSE = 2_000

/**
 * Gives nothing for a page on which the person may not create content. Otherwise it gives the page
 * and, if an Instagram id comes with it, that account as a second place. Both carry the page's
 * token, and the Instagram one falls back to the page's name when it has no handle.
 */
function placesOf(page: unknown): Place[] {
  const [token, name] = [textAt(page, 'access_token'), textAt(page, 'name')]
  if (!listAt(page, 'tasks').includes('CREATE_CONTENT')) return []
  const instagram = textAt(page, 'instagram_business_account.id')
  const handle = textAt(page, 'instagram_business_account.username')
  return [
    {
      ...{ network: 'facebook', remote: textAt(page, 'id'), name, kind: 'page', handle: '', token },
      picture: textAt(page, 'picture.data.url'),
    },
    ...(instagram
      ? [
          {
            network: 'instagram' as const,
            remote: instagram,
            name: handle || name,
            kind: 'profile' as const,
            ...{ handle, token, picture: textAt(page, 'instagram_business_account.profile_picture_url') },
          },
        ]
      : []),
  ]
}
