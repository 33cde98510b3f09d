/*
 * Opens careers addresses through `showSite`, against a staffed company and a small client folder
 * made for each test, and checks the status, the HTML or the picture that comes back. The client's
 * shell, stylesheet and drawing script are stand-alone scraps, so each test can tell which of them
 * ended up in the page. Most tests open a job first and then change something about it, to see
 * that its addresses follow.
 */
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import sharp from 'sharp'
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { RichDoc, RichNode } from '../../model/rich/rich-doc'
import { richDocToHtml } from '../../model/rich/rich-doc-html'
import { careersSite } from '../hiring'
import { showSite } from '../kernel/site-pages'
import { saveLogo } from '../letters'
import { openStaffedCompany } from '../testing'
import { openJob } from '../testing-hiring'

/**
 * Has the three places that a page fills: the title, the stylesheet link, which becomes an inline
 * style, and the empty root, which takes what was drawn.
 */
const SHELL = `<html lang="en"><head><title>Careers</title>
<link rel="stylesheet" crossorigin href="/site.css"></head><body><div id="root"></div></body></html>`

let company: ReturnType<typeof openStaffedCompany>
let client: string
beforeEach(() => {
  company = openStaffedCompany()
  client = mkdtempSync(join(tmpdir(), 'vkx-site-'))
  writeFileSync(join(client, 'careers.html'), SHELL)
  writeFileSync(join(client, 'site.css'), 'h1 { color: red }')
  // Draws a fixed word, one for answers with a job and another for those without, which shows that
  // the script ran and what it was given.
  writeFileSync(
    join(client, 'careers-pages.js'),
    "export const drawPage = ({ job }) => job ? 'drawn' : 'a list'",
  )
})
afterEach(() => {
  company.close()
  rmSync(client, { recursive: true })
})

/**
 * Time comes from the company's clock, so that moving the clock moves the page along.
 */
const open = (url: string) => showSite(company.office, { url, client, now: company.clock.now.getTime() })

/**
 * Throws for a picture or for nothing at all. An address of a picture that doesn't exist still
 * gives a page, with status 404, which the tests below rely on.
 */
async function pageAt(url: string) {
  const shown = await open(url)
  if (!shown || 'bytes' in shown) throw new Error('That is no page')
  return { ...shown, html: String(shown.html) }
}

test('a job’s page tells previews and search engines what the company wrote, as text and nothing else', async () => {
  // `$&` would put the matched text back in if the title went into the shell as a plain
  // replacement string; the quotes and tags would break out of the head if left unescaped.
  const title = 'Seller $& "night" </title><script>alert(1)</script>'
  const job = await openJob(company, company.ids.nila, { title, salaryMin: 20_000, salaryShow: true })
  const { status, html } = await pageAt(`/jobs/meghna-trading/${job.slug}?src=x`)
  expect(status).toBe(200)
  expect(html).toContain('<title>Seller $&amp; &quot;night&quot; &lt;/title&gt;&lt;script&gt;alert(1)')
  expect(html).not.toContain('<script>alert')
  // The canonical address leaves out the `?src=x` that the page was opened with.
  expect(html).toContain(
    `<link rel="canonical" href="${company.office.settings.origin}/jobs/meghna-trading/${job.slug}">`,
  )
  expect(html).toContain('<style>h1 { color: red }</style>')
  expect(html).toContain('<div id="root">drawn</div>')

  // The match ends at the first closing script tag. Had the one in the title been written as it
  // is, the JSON would be cut short there and fail to parse.
  const [, facts = ''] = /ld\+json">(.*?)<\/script>/.exec(html) ?? []
  expect(JSON.parse(facts)).toMatchObject({ '@type': 'JobPosting', title, baseSalary: { currency: 'BDT' } })
  const [, answer = ''] = /id="written" type="application\/json">(.*?)<\/script>/.exec(html) ?? []
  expect(JSON.parse(answer)).toMatchObject({ job: { title }, open: true })
})

test('a page belongs to the site that it shows, whatever else its address names', async () => {
  await openJob(company, company.ids.nila)
  // The dots resolve to `/careers/meghna-trading`, so the owner must be taken from the resolved
  // address and not from the first name in it.
  const { whose } = await pageAt('/careers/somebody-else/../meghna-trading')
  expect(whose).toEqual({ company: company.number, site: 'meghna-trading' })
})

test('only what is public has a page, and a look at it counts nobody', async () => {
  const { slug, id } = await openJob(company, company.ids.nila)
  const { rpc } = company.as('ayesha')
  // Saved but not published, so its address must answer like one that doesn't exist.
  const draft = await rpc('hiring.job.save', { id: '', title: 'Secret plan' })
  const statuses = async (...urls: string[]) =>
    Promise.all(urls.map(async url => [url, (await pageAt(url)).status]))
  expect(
    await statuses(
      '/careers/meghna-trading',
      `/jobs/meghna-trading/${draft.slug}`,
      '/jobs/nobody/seller',
      '/me',
    ),
  ).toEqual([
    ['/careers/meghna-trading', 200],
    [`/jobs/meghna-trading/${draft.slug}`, 404],
    ['/jobs/nobody/seller', 404],
    ['/me', 200],
  ])
  company.inside(call => careersSite.save(call, { published: true, accent: '#ff0000' }))
  const { html } = await pageAt('/careers/meghna-trading')
  expect(html).toContain('<title>Jobs at Meghna Trading</title>')
  // #ff0000 is hue 0, saturation 100% and lightness 50%.
  expect(html).toContain('data-ap-brand style="--ap-v:0 100% 50%')
  expect(html).not.toContain('Secret plan')

  await pageAt(`/jobs/meghna-trading/${slug}`)
  // search engines come back to what is only paused
  company.become('suspended')
  // 503 says that the page is away for now, where 404 would say that it is gone.
  expect(await statuses(`/jobs/meghna-trading/${slug}`)).toEqual([[`/jobs/meghna-trading/${slug}`, 503]])
  company.become('active')
  await rpc('hiring.job.close', id)
  // A closed job keeps its page and loses the facts by which search engines list it.
  expect((await pageAt(`/jobs/meghna-trading/${slug}`)).html).not.toContain('JobPosting')
})

test('the logo comes small, at an address of its own, and on a picture for previews', async () => {
  const { slug } = await openJob(company, company.ids.nila)
  // Twice as wide as high and half transparent, so that both the scaling and the filling with a
  // background have something to do.
  const picture = await sharp({ create: { width: 900, height: 450, channels: 4, background: '#0a7d5580' } })
    .png()
    .toBuffer()
  company.inside(call => saveLogo(call, `data:image/png;base64,${picture.toString('base64')}`))
  const { html } = await pageAt(`/jobs/meghna-trading/${slug}`)
  const sizeOf = async (name: string) => {
    // The address is taken from the page itself, so this also fails when the page doesn't name the
    // picture.
    const [url = ''] = new RegExp(`/careers/meghna-trading/${name}-\\w+.png`).exec(html) ?? []
    const shown = await open(url)
    if (!shown || 'html' in shown) throw new Error(`${url} is no picture`)
    const { width, height } = await sharp(shown.bytes).metadata()
    return [width, height]
  }
  // The height limits it: 450 shrinks to 120, and 900 by the same share to 240. The preview keeps
  // one size whatever the logo's shape.
  expect(await sizeOf('logo')).toEqual([240, 120])
  expect((await invited()).company.logo).toMatch(/^\/careers\/meghna-trading\/logo-\w+\.png$/)
  expect(await sizeOf('preview')).toEqual([1200, 630])
  expect(await pageAt('/careers/meghna-trading/logo-other.png')).toMatchObject({ status: 404 })
})

/** As somebody sees who got the link to join. */
async function invited() {
  const email = 'sadia@mail.test'
  await company.as('farhana').rpc('people.invite', { name: 'Sadia Afrin', email, fn: 'Sales' })
  // A moment passes so that the invitation is sent; its link holds the key that opens the join
  // page without a session.
  await company.pass({ seconds: 1 })
  const [, key = ''] = /[?&]join=([\w.]+)/.exec(company.lastMail(email)) ?? []
  return company.with({}).rpc('join.load', key)
}

test('pictures in the text about a job come as files with their size, for whoever may read its page', async () => {
  const drawn = sharp({ create: { width: 90, height: 60, channels: 3, background: '#0a7d55' } })
  const files = [await drawn.png().toBuffer(), await drawn.jpeg().toBuffer(), await drawn.webp().toBuffer()]
  const types = ['image/png', 'image/jpeg', 'image/webp']
  // One picture stands at the top and two inside a quote, so nested ones must be found as well.
  const [first, ...quoted] = files.map((file, at) => ({
    type: 'image',
    attrs: { src: `data:${types[at]};base64,${file.toString('base64')}` },
  }))
  const content = [first as RichNode, { type: 'blockquote', content: quoted }]
  const aboutDoc: RichDoc = { type: 'doc', content }
  const { slug, id } = await openJob(company, company.ids.nila, { aboutDoc })

  const { job } = await company.with({}).rpc('cand.job', 'meghna-trading', slug, '', '')
  const shown = richDocToHtml(job.aboutDoc)
  expect(shown).not.toContain('data:')
  // Matches pictures with exactly these sizes. One without them would make this list shorter than
  // the files, and the comparison below would fail.
  const urls = [...shown.matchAll(/src="([^"]+)" alt="" loading="lazy" width="90" height="60"/g)].map(
    ([, url = '']) => url,
  )
  // The bytes must be the ones put in: these pictures are passed on as they are, not drawn again.
  expect(await Promise.all(urls.map(open))).toMatchObject(
    files.map((file, at) => ({ type: types[at], bytes: file })),
  )

  const { rpc } = company.as('ayesha')
  // The copy has the same text but is a draft, so its pictures are as hidden as its page.
  const draft = await rpc('hiring.job.duplicate', id)
  const [url = ''] = urls
  expect(await pageAt(url.replace(slug, draft.slug))).toMatchObject({ status: 404 })
  expect(await pageAt(url.replace('.png', '.gif'))).toMatchObject({ status: 404 })

  const saved = await rpc('hiring.job.get', id)
  // Drops the first picture and keeps the two quoted ones. The second must still open at its old
  // address, so an address can't hang on the picture's place in the text.
  await rpc('hiring.job.save', { ...saved, aboutDoc: { type: 'doc', content: quoted } })
  expect(await pageAt(url)).toMatchObject({ status: 404 })
  expect(await open(urls[1] ?? '')).toMatchObject({ bytes: files[1] })
})
