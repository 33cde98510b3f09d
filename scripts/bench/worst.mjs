// The worst that somebody with an account can send: each is honest work, as much of it as the service takes.
import sharp from 'sharp'

/** What takes longest to write, to save, to draw, to take in and to understand. */
export async function worstCalls() {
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
  const page = { page: 'home', label: 'Home', params: {} }
  return [
    { fn: 'export.pdf', args: [{ kind: 'days', tables: [{ key: '', columns, rows }] }] },
    { fn: 'time.attendance.import', args: [days] },
    { fn: 'docs.seal.save', args: [b64, 'image/png', 'field.png'] },
    { fn: 'documents.upload', args: [{ name: 'field.png', mime: 'image/png', b64 }] },
    { fn: 'files.part', args: [{ id: 'new', b64: 'A'.repeat(30_000_000) }] },
    { fn: 'people.dir', args: [] },
    { fn: 'insights.people', args: [{ months: 12 }] },
    { path: '/vexo/run', text: 'Karim Rahim Nusrat Jahan '.repeat(750), page },
  ]
}
