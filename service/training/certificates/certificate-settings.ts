/*
 * Keeps who signs certificates as a series of records, of which the newest holds. A change adds a
 * record and leaves the earlier ones alone, so a certificate that points to one keeps its signer,
 * pictures and logo.
 */
import type { CertificateSettings } from '../../../model/training/certificate'
import { RUNS_TRAINING } from '../../../model/training/rights'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { companyDetails } from '../../kernel/company-details'
import { hasRight } from '../../kernel/rights'
import { companyLogo, pictureUrl, replacePicture } from '../../letters'
import { CertificateSigners, signerNow } from './certificate-records'

export function certificateSettings(call: ReadCall): CertificateSettings {
  // Before anybody saved a signer there is no record, and the texts are empty.
  const { name = '', title = '', typed = '', sig, mark } = signerNow(call) ?? {}
  return {
    ...{ name, title, typed, sig: pictureUrl(call, sig), mark: pictureUrl(call, mark) },
    company: companyDetails(call).name,
    logo: companyLogo(call),
    canEdit: hasRight(call, RUNS_TRAINING),
  }
}

/** The signer and the logo of today, which a certificate keeps whatever changes later. */
export function signedToday(call: ChangeCall) {
  const signer = signerNow(call)
  const logoOf = companyDetails(call).papers?.logo ?? ''
  // The newest record is used again while the company's logo is the one it was copied from.
  // Otherwise the signer is added once more with a copy of today's logo, still under the name of
  // whoever saved it.
  if (signer?.logoOf === logoOf) return signer.id
  const { name = '', title = '', typed = '', sig = '', mark = '', by = '' } = signer ?? {}
  return call.records(CertificateSigners).add({
    ...{ name, title, typed, sig, mark, by, logoOf, at: call.now.toISOString() },
    logo: replacePicture(call, '', companyLogo(call)),
  }).id
}

type Signed = Pick<CertificateSettings, 'name' | 'title' | 'typed'> & { without: ('sig' | 'mark')[] }

/** For certificates from now on; a picture that isn't sent stays. */
export function saveSigner(
  call: ChangeCall,
  { without, ...signer }: Signed,
  pictures: Record<'sig' | 'mark', string>,
) {
  const before = signerNow(call)
  const picture = (part: 'sig' | 'mark') =>
    // earlier certificates keep the earlier picture
    pictures[part]
      ? replacePicture(call, '', pictures[part])
      : without.includes(part)
        ? ''
        : (before?.[part] ?? '')
  // Saved without logoOf, which never equals the text that signedToday compares, so the next
  // certificate adds the copy with the logo.
  call.records(CertificateSigners).add({
    ...signer,
    ...{ sig: picture('sig'), mark: picture('mark'), by: call.me.id, at: call.now.toISOString() },
  })
  return certificateSettings(call)
}
