// Sends the worst that people with an account can, as much of it as they are answered at once, until it is ended:
// `node scripts/bench/worst.mjs <port> large|small <token>…`. A process of its own, as it has enough to do itself.
import { Agent, request } from 'node:http'
import sharp from 'sharp'

const AT_ONCE = 12
const [port, size, ...tokens] = process.argv.slice(2)
const agent = new Agent({ keepAlive: true })
const calls = size === 'small' ? [talk] : await largeCalls()
for (const token of tokens) for (let at = 0; at < AT_ONCE; at++) void sendFrom(token, at)

/** What takes longest to write, to save, to draw, to take in, to look up and to understand. */
async function largeCalls() {
  const side = { width: 8000, height: 8000, channels: 3 }
  const picture = await sharp({ create: { ...side, background: 'red' } })
    .png()
    .toBuffer()
  const b64 = picture.toString('base64')
  const columns = Array.from({ length: 30 }, (_, place) => `${place} ${'long title '.repeat(40)}`)
  const rows = Array.from({ length: 3000 }, () => ['many words '.repeat(25)])
  const days = Array.from({ length: 20_000 }, (_, place) => ({
    ...{ who: `person${place % 2000}@padma.example`, in: '09:00', out: '18:00' },
    day: new Date(Date.now() - (1 + Math.floor(place / 2000)) * 86_400_000).toISOString().slice(0, 10),
  }))
  const methods = {
    'export.pdf': [{ kind: 'days', tables: [{ key: '', columns, rows }] }],
    'time.attendance.import': [days],
    'docs.seal.save': [b64, 'image/png', 'field.png'],
    'documents.upload': [{ name: 'field.png', mime: 'image/png', b64 }],
    'files.part': [{ id: 'new', b64: 'A'.repeat(30_000_000) }],
    'people.dir': [],
    'insights.people': [{ months: 12 }],
  }
  const question = { text: 'Karim Rahim '.repeat(1600), page: { page: 'home', label: 'Home', params: {} } }
  return [
    ...Object.entries(methods).map(([fn, args]) => {
      const rest = `"fn":"${fn}","args":${JSON.stringify(args)}`
      return token => send('/api', `{"t":"${token}",${rest},"idem":"${crypto.randomUUID()}"}`)
    }),
    token => send('/vexo/run', JSON.stringify({ ...question, t: token })),
  ]
}

/** A moment each, and without end. */
function talk(token) {
  const clientId = crypto.randomUUID()
  const nothing = { files: [], secs: {}, dims: {}, cards: [], mentions: [], quoteId: null, parentId: null }
  const message = { channelId: 'general', body: 'Lunch is ready', clientId, alsoChannel: false, ...nothing }
  return send('/api', JSON.stringify({ t: token, fn: 'chat.send', args: [message], idem: clientId }))
}

async function sendFrom(token, at) {
  for (let next = at; ; next++) await calls[next % calls.length](token)
}

function send(path, body) {
  return new Promise(resolve => {
    const sent = request({ port, path, method: 'POST', agent }, response =>
      response.resume().on('close', resolve),
    )
    sent.on('error', resolve)
    sent.end(body)
  })
}
