/*
 * Shows one certificate beside a rail of actions: PDF, picture, link, LinkedIn, and for some roles
 * withdrawing or restoring. The page loads the certificate and owns it, and the rail gets it
 * together with a ref to the drawn art and a setter. An answer to withdrawing or restoring goes
 * through that setter, so the notice, the buttons and the art follow without another load. The
 * first time somebody opens their own certificate on a device, it is revealed with an animation.
 */
import { copyText } from '../../ui/copy-field'
import './certificate.css'
import { Copy, Download, FolderCheck, Image } from 'lucide-react'
import { motion } from 'motion/react'
import { useRef, useState } from 'react'
import { toast } from 'sonner'
import { safeFileName } from '../../../model/file-names'
import {
  type Certificate,
  certDate,
  certDuration,
  certNumber,
  LONGEST_REVOKE_NOTE,
  linkedInAddUrl,
} from '../../../model/training/certificate'
import { useApp } from '../../core/app-context'
import type { PageProps } from '../../core/client-module'
import { deviceStorage } from '../../core/device-storage'
import { downloadBlob, openFileData } from '../../core/open-file'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { useStep } from '../../ui/form/use-saving'
import { RailLayout } from '../../ui/layout'
import { Loading } from '../../ui/loading'
import { EASE } from '../../ui/motion'
import { NoteBox } from '../../ui/note-box'
import { Page } from '../../ui/page'
import { BackButton, PageHeader } from '../../ui/page-header'
import { ErrorState } from '../../ui/states'
import { useConfirmWithReason } from '../../ui/use-confirm-step'
import { CertificateArt } from './certificate-art'
import { FactList } from './fact-list'
import { LinkedInMark } from './linked-in-mark'

/** A certificate, with what can be done with it. */
export function CertificatePage({ params: { id = '' } }: PageProps) {
  const { back, user } = useApp()
  // Points at the element around the drawn certificate, from which the rail takes the picture to
  // save.
  const art = useRef<HTMLDivElement>(null)
  // The setter is handed to the rail as onChange, which puts the certificate that the server
  // returns in place of the loaded one.
  const { data: certificate, setData, error, reload } = useLoaded(() => rpc('cert.view', id), [id])
  // False until the certificate has loaded, so the title starts as 'Certificate' and may then turn
  // into 'Your certificate'. The animated element is mounted only once the certificate is there,
  // so its starting position already knows whose it is.
  const isOwn = certificate?.pid === user.id
  const isFirstView = useFirstView(id)
  return (
    <Page>
      <PageHeader
        title={isOwn ? 'Your certificate' : 'Certificate'}
        desc={certificate && `${certificate.course} · ${certificate.name}`}
        back={<BackButton className="max-sm:hidden" onClick={() => back('training.home')} />}
      />
      {!certificate &&
        (error ? <ErrorState error={error} retry={reload} /> : <Loading label="Loading the certificate" />)}
      {certificate?.revoked && (
        <NoteBox className="mb-6">
          Withdrawn on {certDate(certificate.revokedAt)}
          {certificate.revokeNote && `: ${certificate.revokeNote}`}. The check page says so too.
        </NoteBox>
      )}
      {certificate && (
        <RailLayout rail={<Steps certificate={certificate} isOwn={isOwn} art={art} onChange={setData} />}>
          <motion.div
            ref={art}
            className={isFirstView && isOwn ? 'cert-reveal' : undefined}
            initial={isFirstView && isOwn && { opacity: 0, y: 18, scale: 0.975 }}
            animate={{ opacity: 1, y: 0, scale: 1 }}
            transition={{ duration: 0.7, ease: EASE }}
          >
            <CertificateArt certificate={certificate} />
          </motion.div>
        </RailLayout>
      )}
    </Page>
  )
}

/** On this device; one that keeps nothing would make the same of every view. */
function useFirstView(id: string) {
  // The initializer of the state keeps the answer for as long as the page is mounted. Worked out
  // on each render it would turn false on the second one, as the first has already written the
  // key.
  return useState(() => {
    const key = `vkx-cert-seen:${id}`
    const isFirst = !deviceStorage.get(key)
    deviceStorage.set(key, '1')
    // Reads the key back to see whether the write took hold. On a first visit nothing is stored,
    // '1' is written and read again, and the result is true. On the next visit '1' is found at the
    // start and the result is false.
    return isFirst && deviceStorage.get(key) === '1'
  })[0]
}

interface StepsProps {
  certificate: Certificate
  isOwn: boolean
  /**
   * The ref itself and not its element, which is still null while the page renders for the first
   * time. It is read when the picture is asked for.
   */
  art: React.RefObject<HTMLDivElement | null>
  /**
   * Takes the whole certificate as the server returned it, not just the fields that changed.
   */
  onChange(next: Certificate): void
}

function Steps({ certificate, isOwn, art, onChange }: StepsProps) {
  const { role, go } = useApp()
  // busy holds the name of the running step. Both file buttons are disabled by either step, but
  // only the one whose step runs changes its words. Copying the link needs no step and stays
  // possible.
  const { busy, step } = useStep()
  const { id, pid, document, url, revoked } = certificate
  // An owner gets the withdraw button on any certificate, their own included. An admin gets it on
  // those of others, and other roles don't see it.
  const mayWithdraw = role === 'owner' || (role === 'admin' && !isOwn)
  return (
    <div className="grid gap-4">
      <div className="grid grid-cols-2 gap-2">
        <Button
          className="col-span-2"
          disabled={Boolean(busy)}
          onClick={() => step('pdf', async () => openFileData(await rpc('cert.pdf', id)))}
        >
          <Download />
          {busy === 'pdf' ? 'Making the PDF…' : 'Download PDF'}
        </Button>
        <Button
          variant="outline"
          disabled={Boolean(busy)}
          onClick={() => step('picture', () => savePicture(art.current, certificate))}
        >
          <Image />
          {busy === 'picture' ? 'Saving…' : 'Save image'}
        </Button>
        <Button variant="outline" onClick={() => copyText(url)}>
          <Copy />
          Copy link
        </Button>
        {!revoked && (
          <Button variant="outline" className="col-span-2" asChild>
            <a href={linkedInAddUrl(certificate)} target="_blank" rel="noreferrer">
              <LinkedInMark />
              Add to LinkedIn
            </a>
          </Button>
        )}
      </div>
      <FactList facts={factsOf(certificate)} />
      {document && (
        <Button
          variant="ghost"
          className="h-auto justify-start py-2 text-left"
          onClick={() => go('people.records', { id: pid, folder: 'certificates' })}
        >
          <FolderCheck />
          <span>
            In {isOwn ? 'your' : 'their'} record
            <span className="block font-normal text-compact text-muted">
              Training › Certificates, as a PDF
            </span>
          </span>
        </Button>
      )}
      <p className="text-compact text-muted">
        Anyone can check it at{' '}
        <a href={url} target="_blank" rel="noreferrer" className="break-all text-violet-ink underline">
          {url.replace(/^https?:\/\//, '')}
        </a>{' '}
        or by scanning the code on it.
      </p>
      {mayWithdraw && <Withdrawing certificate={certificate} onChange={onChange} />}
    </div>
  )
}

/**
 * An absent score or time is an empty text here, so FactList drops its row. A score of 0 gives
 * '0%', which is not empty and stays.
 */
const factsOf = ({ id, issuedAt, role, score, minutes, company }: Certificate): [string, string][] => [
  ['Number', certNumber(id)],
  ['Issued', certDate(issuedAt)],
  ['Role', role],
  ['Score', score === null ? '' : `${score}%`],
  ['Time', certDuration(minutes)],
  ['Issued by', company],
]

/**
 * Offers withdrawing while the certificate stands and restoring once it is withdrawn. Giving the
 * course again is offered only after a withdrawal, and only if the certificate has a courseId to
 * assign.
 */
function Withdrawing({
  certificate: { id, revoked, courseId, pid },
  onChange,
}: Pick<StepsProps, 'certificate' | 'onChange'>) {
  const { ask, dialog } = useConfirmWithReason()
  // Restoring and giving the course again share this step, so both buttons are disabled while
  // either runs.
  const { busy, step } = useStep()
  const restore = () =>
    step('restore', async () => {
      // The same call as for withdrawing, with false and an empty reason. The message comes after
      // the await, so a failed call doesn't say 'Restored'.
      onChange(await rpc('cert.revoke', id, false, ''))
      toast.success('Restored')
    })
  const giveAgain = () =>
    step('again', async () => {
      // Assigns to this one person without a due date. A count of 0 means that nothing new was
      // assigned, which the message words as already having it.
      const { assigned } = await rpc('training.assign', { courseId, due: '', pids: [pid] })
      toast.success(assigned ? 'They can take the course again' : 'They already have it')
    })
  const withdraw = () =>
    ask({
      title: 'Withdraw this certificate?',
      body: "The check page will say it was withdrawn, with your reason, and they're told. You can restore it later.",
      longest: LONGEST_REVOKE_NOTE,
      placeholder: 'For example: the result was reviewed again',
      action: 'Withdraw',
      // Runs with the reason from the dialog. It comes back as the certificate's revokeNote, which
      // the notice on top of the page shows.
      async run(reason) {
        onChange(await rpc('cert.revoke', id, true, reason))
        toast.success('Withdrawn')
      },
    })
  return (
    <>
      {revoked && courseId && (
        <Button variant="outline" disabled={Boolean(busy)} onClick={giveAgain}>
          Give them the course again
        </Button>
      )}
      <Button
        variant="ghost"
        disabled={Boolean(busy)}
        className={revoked ? '' : 'text-bad'}
        onClick={revoked ? restore : withdraw}
      >
        {revoked ? 'Restore it' : 'Withdraw this certificate'}
      </Button>
      {dialog}
    </>
  )
}

/** In pixels: sharp on any screen, also when it's saved on a phone. */
const PICTURE_WIDTH = 2246

/**
 * Makes the picture from the SVG that is already on screen, so it needs the certificate to be
 * drawn.
 */
async function savePicture(art: HTMLElement | null, { course, name }: Certificate) {
  const page = art?.querySelector('svg')
  // With no art mounted or no SVG in it there is nothing to draw, and the step ends without a
  // file.
  if (!page) return
  // Imported on demand, as the code that draws pictures isn't needed to look at a certificate.
  const { pagePicture } = await import('../../ui/paper/page-picture')
  // The picture is awaited before the download is called, so a failed drawing leaves no file
  // behind.
  downloadBlob(safeFileName(`Certificate - ${course} - ${name}.png`), await pagePicture(page, PICTURE_WIDTH))
}
