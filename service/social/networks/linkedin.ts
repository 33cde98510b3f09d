/*
 * Connects LinkedIn company pages: signing in, renewing, finding pages, posting and removing.
 * Places carry no token of their own here, so everything runs on the token of the person who
 * signed in. Calls to the API go through `ask`, which adds the version headers, and token
 * exchanges through `openWith`. Picture bytes go to an address that LinkedIn hands out for each
 * upload.
 */
import { askOutside } from '../../kernel/outside/ask-service'
import { listAt, numberAt, textAt } from '../../kernel/outside/loose'
import { openedIn } from '../../kernel/outside/tokens'
import { type AppKeys, bearer, type NetworkService, type ReadyPicture } from './network-service'

const SCOPES = 'w_organization_social r_organization_social rw_organization_admin'
/**
 * Any one of these roles on a page is enough for it to be offered as a place.
 */
const MAY_POST = [
  'ADMINISTRATOR',
  'CONTENT_ADMIN',
  'CONTENT_ADMINISTRATOR',
  'DIRECT_SPONSORED_CONTENT_POSTER',
]
/** Lives about a year. */
const VERSION = '202610'

const SERVICE = {
  name: 'LinkedIn',
  // Faults come in two shapes: `error_description`, or a numeric `status` with a `message`.
  // Without a status the `message` is ignored, so an answer that merely has such a field isn't
  // taken for a fault.
  faultIn: (answer: unknown) =>
    textAt(answer, 'error_description') || (numberAt(answer, 'status') ? textAt(answer, 'message') : ''),
}

export function linkedIn(
  site = 'https://www.linkedin.com',
  api = 'https://api.linkedin.com',
): NetworkService {
  const headers = (token: string) => ({
    ...bearer(token),
    ...{ 'linkedin-version': VERSION, 'x-restli-protocol-version': '2.0.0' },
  })
  const ask = async (token: string, path: string, json?: unknown, method?: 'DELETE') =>
    askOutside(SERVICE, `${api}/rest${path}`, { headers: headers(token), json, method })
  // Serves the first exchange and later renewals alike, which differ only in the form. The app's
  // id and secret are spread in last, so no field of the form can replace them.
  const openWith = async ({ id, secret }: AppKeys, form: Record<string, string>) => {
    const { answer } = await askOutside(SERVICE, `${site}/oauth/v2/accessToken`, {
      form: { ...form, client_id: id, client_secret: secret },
    })
    return openedIn(answer)
  }

  // Works in two steps: the first request yields an upload address and the picture's id, the
  // second sends the bytes there. That address is already whole, so the second bypasses `ask`,
  // which would put the API's own in front.
  async function upload(token: string, owner: string, { bytes, alt }: ReadyPicture) {
    const asked = { initializeUploadRequest: { owner } }
    const { answer } = await ask(token, '/images?action=initializeUpload', asked)
    await askOutside(SERVICE, textAt(answer, 'value.uploadUrl'), {
      ...{ method: 'PUT', headers: bearer(token), body: bytes, patience: UPLOAD },
    })
    return { id: textAt(answer, 'value.image'), ...(alt && { altText: alt }) }
  }

  return {
    needs: 'An admin of your company’s page signs in.',
    signInAt: ({ keys, back, state }) =>
      `${site}/oauth/v2/authorization?${new URLSearchParams({
        ...{ response_type: 'code', client_id: keys.id, redirect_uri: back, state, scope: SCOPES },
      })}`,
    open: (keys, { code, back }) =>
      openWith(keys, { grant_type: 'authorization_code', code, redirect_uri: back }),
    renew: (keys, refresh_token) => openWith(keys, { grant_type: 'refresh_token', refresh_token }),

    async places(token) {
      const { answer } = await ask(token, '/organizationAcls?q=roleAssignee&state=APPROVED&count=100')
      const pages = listAt(answer, 'elements').filter(one => MAY_POST.includes(textAt(one, 'role')))
      // Somebody with two roles on one page gets two elements for it; the set makes that one
      // place.
      const remotes = [...new Set(pages.map(one => textAt(one, 'organization')))]
      const places = await Promise.all(
        remotes.map(async remote => {
          // The path takes only the last part of the id: `urn:li:organization:123` is asked for as
          // `123`. The whole id is kept as `remote`, because posts and uploads name their owner by
          // it.
          const { answer: page } = await ask(token, `/organizations/${remote.split(':').at(-1)}`)
          return {
            network: 'linkedin' as const,
            remote,
            name: textAt(page, 'localizedName'),
            kind: 'page' as const,
            ...{ handle: textAt(page, 'vanityName'), picture: '' },
          }
        }),
      )
      return { name: places[0]?.name ?? '', places }
    },

    async post({ remote }, token, { text, pictures }) {
      const images = []
      // One after another, so the pictures keep their order. All are uploaded before the post is
      // made, so a failed upload leaves no half-finished post behind.
      for (const picture of pictures) images.push(await upload(token, remote, picture))
      const [first] = images
      // Without pictures `content` is left out; one goes in as `media`, two or more as
      // `multiImage`.
      const { headers: told } = await ask(token, '/posts', {
        ...{ author: remote, commentary: escaped(text), visibility: 'PUBLIC', lifecycleState: 'PUBLISHED' },
        isReshareDisabledByAuthor: false,
        distribution: {
          feedDistribution: 'MAIN_FEED',
          targetEntities: [],
          thirdPartyDistributionChannels: [],
        },
        ...(first && { content: images.length > 1 ? { multiImage: { images } } : { media: first } }),
      })
      // LinkedIn names the new post in a header, not in the body. `remove` later needs this very
      // id.
      const ref = told.get('x-restli-id') ?? ''
      return { ref, url: `https://www.linkedin.com/feed/update/${ref}/` }
    },

    async remove(_place, token, ref) {
      // The id contains colons and has to be encoded to fit in a path: `urn:li:share:1` becomes
      // `urn%3Ali%3Ashare%3A1`.
      await ask(token, `/posts/${encodeURIComponent(ref)}`, undefined, 'DELETE')
    },
  }
}

const UPLOAD = 120_000

/** What it takes for marks of its own would cut the text there, silently; a hashtag stays one. */
const escaped = (text: string) =>
  text.replaceAll(/[\\|{}@[\]()<>*_~]|#(?![\p{L}\p{M}\p{N}_])/gu, mark => `\\${mark}`)
