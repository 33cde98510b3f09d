/*
 * Turns Pinterest's OAuth and v5 web calls into the sign-in, listing, posting and removing that a
 * `NetworkService` offers. Requests for tokens go through `openWith`, which sends the app's id and
 * secret as basic authorization; everything after sign-in goes through `ask` with the account's
 * own bearer token. `places` gives the `remote` id of each board, and `post` later needs that id
 * to say where a pin belongs. The `ref` that `post` returns is what `remove` puts into its path.
 */
import { askOutside } from '../../kernel/outside/ask-service'
import { listAt, textAt } from '../../kernel/outside/loose'
import { openedIn } from '../../kernel/outside/tokens'
import { type AppKeys, basic, bearer, type NetworkService, type Place } from './network-service'

const SCOPES = 'user_accounts:read,boards:read,boards:write,pins:read,pins:write'

const SERVICE = {
  name: 'Pinterest',
  // An answer is read as a fault only if it has a `code` and no `id`; one that carries an `id`
  // gives an empty text, whatever else it holds.
  faultIn: (answer: unknown) =>
    textAt(answer, 'code') && !textAt(answer, 'id') ? textAt(answer, 'message') : '',
}

export function pinterest(
  site = 'https://www.pinterest.com',
  api = 'https://api.pinterest.com',
): NetworkService {
  const openWith = async (keys: AppKeys, form: Record<string, string>) => {
    const { answer } = await askOutside(SERVICE, `${api}/v5/oauth/token`, { form, headers: basic(keys) })
    return openedIn(answer)
  }
  const ask = async (token: string, path: string, json?: unknown, method?: 'DELETE') =>
    (
      await askOutside(SERVICE, `${api}/v5${path}`, {
        headers: bearer(token),
        json,
        method,
        patience: UPLOAD,
      })
    ).answer

  return {
    needs: 'Sign in with your company’s Pinterest business account; each board is a place to post.',
    signInAt: ({ keys, back, state }) =>
      `${site}/oauth/?${new URLSearchParams({
        ...{ client_id: keys.id, redirect_uri: back, response_type: 'code', state, scope: SCOPES },
      })}`,
    open: (keys, { code, back }) =>
      openWith(keys, { grant_type: 'authorization_code', code, redirect_uri: back }),
    renew: (keys, refresh_token) => openWith(keys, { grant_type: 'refresh_token', refresh_token }),

    async places(token) {
      const me = await ask(token, '/user_account')
      const [handle, picture] = [textAt(me, 'username'), textAt(me, 'profile_image')]
      const places: Place[] = []
      let next = ''
      // Asks for 20 pages of 250 at most, so the list stops at 5,000 boards even if the last
      // answer still has a bookmark.
      for (let page = 0; page < MOST_PAGES; page++) {
        const answer = await ask(token, `/boards?page_size=250${next}`)
        for (const board of listAt(answer, 'items'))
          places.push({
            network: 'pinterest',
            remote: textAt(board, 'id'),
            name: textAt(board, 'name'),
            kind: 'board',
            ...{ handle, picture },
          })
        if (!textAt(answer, 'bookmark')) break
        // The bookmark is encoded because it goes into the path as text, where a raw & or = would
        // split the query.
        next = `&bookmark=${encodeURIComponent(textAt(answer, 'bookmark'))}`
      }
      return { name: textAt(me, 'business_name') || handle, places }
    },

    async post({ remote }, token, { text, title, link, pictures }) {
      const items = pictures.map(({ bytes, mime }) => ({
        ...{ content_type: mime, data: Buffer.from(bytes).toString('base64') },
      }))
      const [first] = items
      // Only the first picture's description goes along, cut to 500 characters. Without one this
      // is empty or undefined, and the spread below then adds no `alt_text` at all.
      const alt_text = pictures[0]?.alt.slice(0, LONGEST_ALT)
      const pin = await ask(token, '/pins', {
        ...{ board_id: remote, description: text },
        ...(title && { title }),
        ...(link && { link }),
        ...(alt_text && { alt_text }),
        media_source:
          items.length > 1
            ? { source_type: 'multiple_image_base64', items }
            : { source_type: 'image_base64', ...first },
      })
      const ref = textAt(pin, 'id')
      return { ref, url: `https://www.pinterest.com/pin/${ref}/` }
    },

    async remove(_place, token, ref) {
      await ask(token, `/pins/${ref}`, undefined, 'DELETE')
    },
  }
}

const MOST_PAGES = 20
const UPLOAD = 120_000
const LONGEST_ALT = 500
