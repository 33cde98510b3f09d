/*
 * Speaks to X's version 2 web calls for one signed-in profile: sign-in with PKCE, fresh tokens,
 * pictures, posts and their removal. `signInAt` sends the challenge and `open` the verifier that
 * belongs to it, so both must come from the same sign-in. A post with pictures takes several
 * requests: each picture is uploaded first, and the ids that come back are named in the post
 * itself. The `handle` found by `places` is used again by `post` to build the public address.
 */
import { askOutside } from '../../kernel/outside/ask-service'
import { listAt, numberAt, textAt } from '../../kernel/outside/loose'
import { openedIn } from '../../kernel/outside/tokens'
import { type AppKeys, basic, bearer, type NetworkService, type ReadyPicture } from './network-service'

const SCOPES = 'tweet.read tweet.write users.read media.write offline.access'

const SERVICE = {
  name: 'X',
  // Looks in three places, in this order: the text of a sign-in fault, then `detail` or else
  // `title` if there is a `status`, then the first entry of `errors`. So a status of 403 with only
  // the title "Forbidden" gives "Forbidden".
  faultIn: (answer: unknown) =>
    textAt(answer, 'error_description') ||
    (numberAt(answer, 'status') ? textAt(answer, 'detail') || textAt(answer, 'title') : '') ||
    textAt(listAt(answer, 'errors')[0], 'message'),
}

export function x(site = 'https://x.com', api = 'https://api.x.com'): NetworkService {
  const openWith = async (keys: AppKeys, form: Record<string, string>) => {
    const { answer } = await askOutside(SERVICE, `${api}/2/oauth2/token`, { form, headers: basic(keys) })
    return openedIn(answer)
  }
  const ask = async (token: string, path: string, json?: unknown, method?: 'DELETE') =>
    (await askOutside(SERVICE, `${api}${path}`, { headers: bearer(token), json, method })).answer

  // Uploads the picture's bytes as a form and answers with the id a post refers to. The
  // description needs a second request, since it is attached to that id; without one, that request
  // is left out.
  async function upload(token: string, { bytes, mime, alt }: ReadyPicture) {
    const body = new FormData()
    body.append('media', new Blob([bytes], { type: mime }))
    body.append('media_category', 'tweet_image')
    const sent = { headers: bearer(token), body, patience: UPLOAD }
    const id = textAt((await askOutside(SERVICE, `${api}/2/media/upload`, sent)).answer, 'data.id')
    if (alt) await ask(token, '/2/media/metadata', { id, metadata: { alt_text: { text: alt } } })
    return id
  }

  return {
    needs: 'Sign in with your company’s own X account.',
    signInAt: ({ keys, back, state, challenge }) =>
      `${site}/i/oauth2/authorize?${new URLSearchParams({
        ...{ response_type: 'code', client_id: keys.id, redirect_uri: back, state, scope: SCOPES },
        ...{ code_challenge: challenge, code_challenge_method: 'S256' },
      })}`,
    open: (keys, { code, back, verifier }) =>
      openWith(keys, { grant_type: 'authorization_code', code, redirect_uri: back, code_verifier: verifier }),
    renew: (keys, refresh_token) => openWith(keys, { grant_type: 'refresh_token', refresh_token }),
    withdraw: (keys, token) =>
      askOutside(SERVICE, `${api}/2/oauth2/revoke`, { form: { token }, headers: basic(keys) }),

    async places(token) {
      const me = await ask(token, '/2/users/me?user.fields=username,name,profile_image_url')
      const name = textAt(me, 'data.name')
      const place = {
        ...{ network: 'x' as const, remote: textAt(me, 'data.id'), name, kind: 'profile' as const },
        ...{ handle: textAt(me, 'data.username'), picture: textAt(me, 'data.profile_image_url') },
      }
      // An answer without an id gives no place, rather than one that can't be posted to.
      return { name, places: place.remote ? [place] : [] }
    },

    async post({ handle }, token, { text, pictures }) {
      const media_ids = []
      // One after the other, so that the ids keep the order of the pictures. If an upload throws,
      // the post itself hasn't been asked for yet.
      for (const picture of pictures) media_ids.push(await upload(token, picture))
      const posted = await ask(token, '/2/tweets', {
        text,
        ...(media_ids.length && { media: { media_ids } }),
      })
      const ref = textAt(posted, 'data.id')
      return { ref, url: `https://x.com/${handle}/status/${ref}` }
    },

    async remove(_place, token, ref) {
      await ask(token, `/2/tweets/${ref}`, undefined, 'DELETE')
    },
  }
}

const UPLOAD = 120_000
