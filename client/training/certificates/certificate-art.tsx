import type { Certificate } from '../../../model/training/certificate'
import { certificatePaper } from '../../../model/training/certificate-paper'
import { PaperPages } from '../../ui/paper/paper-pages'

/** As it is printed. */
export const CertificateArt = ({ certificate }: { certificate: Certificate }) => (
  <PaperPages paper={certificatePaper(certificate)} />
)
