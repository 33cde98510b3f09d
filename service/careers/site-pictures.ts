/*
 * Gives the addresses of a company's logo for the site and for previews, and draws the pictures
 * behind them. The stored logo's id is part of the address, and a request is answered while that
 * id is still the current one, so a cached picture can't stand for a newer logo.
 */
import { remembered } from '../../model/remembered'
import { careersSite } from '../hiring'
import type { ReadCall } from '../kernel/call'
import { companyDetails } from '../kernel/company-details'
import { openPicture } from '../kernel/files/open-picture'
import type { SitePicture } from '../kernel/site-pages'
import { companyLogo } from '../letters'

/** Where the logo stands, small enough for a phone; empty for none. Another logo has another address. */
export const siteLogo = (call: ReadCall) => pictureAt(call, 'logo')

/** What others' previews show beside a link. */
export const previewPicture = (call: ReadCall) => pictureAt(call, 'preview') || '/icons/icon-512.png'

function pictureAt(call: ReadCall, name: keyof typeof DRAWN) {
  // Without a logo or a site address there is no picture, and the callers get an empty string.
  const id = companyDetails(call).papers?.logo
  const { slug } = careersSite.get(call)
  return id && slug ? `/careers/${slug}/${name}-${id}.png` : ''
}

export async function sitePicture(call: ReadCall, address: string): Promise<SitePicture | undefined> {
  const [, name = '', id] = /^(\w+)-(\w+)\.png$/.exec(address) ?? []
  // `hasOwn` keeps words such as 'constructor', which objects inherit, from passing as a kind of
  // picture.
  if (!Object.hasOwn(DRAWN, name) || id !== companyDetails(call).papers?.logo) return undefined
  return { type: 'image/png', bytes: await DRAWN[name as keyof typeof DRAWN](companyLogo(call)) }
}

/** As high as the largest place for it on a sharp screen. */
const LOGO = { width: 600, height: 120 }
const PREVIEW = { width: 1200, height: 630 }
const ON_PREVIEW = { width: 640, height: 300 }
const WHITE = '#ffffff'

const DRAWN = {
  logo: remembered(
    (logo: string) =>
      pictureIn(logo)
        .resize({ ...LOGO, fit: 'inside', withoutEnlargement: true })
        .png({ palette: true })
        .toBuffer(),
    50,
  ),
  preview: remembered((logo: string) => {
    // The logo is fitted into 640 × 300 and padded to exactly that, so margins of 280 and 165 on
    // each side make 1200 × 630.
    const [x, y] = [(PREVIEW.width - ON_PREVIEW.width) / 2, (PREVIEW.height - ON_PREVIEW.height) / 2]
    return pictureIn(logo)
      .resize({ ...ON_PREVIEW, fit: 'contain', background: WHITE })
      .extend({ left: x, right: x, top: y, bottom: y, background: WHITE })
      .flatten({ background: WHITE })
      .png()
      .toBuffer()
  }, 50),
}

/**
 * Takes what follows the first comma of the data URL, which is the base64 part.
 */
const pictureIn = (dataUrl: string) =>
  openPicture(Buffer.from(dataUrl.slice(dataUrl.indexOf(',') + 1), 'base64'))
