import { letterBody } from '../letters/letter-body'
import type { Paper } from '../papers/paper'
import type { RichDoc } from '../rich/rich-doc'
import type { CertificateLine } from './book'
import type { PaperSpec } from './event-paper'
import { paperToDoc } from './paper-doc'
import { type PageInput, paperPage } from './paper-page'
import { shareCertificate } from './share-certificate'

interface RenderInput extends Pick<PageInput, 'view' | 'ref' | 'date' | 'seal' | 'letterhead'> {
  paper: PaperSpec
  /** the wording, where it was changed by hand */
  body?: RichDoc | undefined
  /** what a share certificate certifies */
  certificate?: CertificateLine | undefined
}

/** A paper of a pack as the screen shows it and the service files it. */
export function renderPaper({ paper, body, certificate, ...page }: RenderInput): Paper {
  const { sign } = paper.layout
  if (paper.kind === 'certificate' && certificate)
    return shareCertificate({
      ...page,
      line: certificate,
      signers: sign.kind === 'certificate' ? sign.people : [],
    })
  const { blocks } = letterBody(body ?? paperToDoc(paper.text))
  return paperPage({ ...page, title: paper.title, layout: paper.layout, body: blocks })
}
