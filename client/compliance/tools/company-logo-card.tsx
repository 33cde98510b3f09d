/*
 * Shows the company logo and lets an admin upload, replace or remove it. The image is loaded apart
 * from the compliance boot, so both changes follow the same path: send the request, load the logo
 * again, then report success. One busy value names the running step; it disables both buttons and
 * picks the wording on the upload button.
 */
import { toast } from 'sonner'
import { readB64 } from '../../core/files'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { useFilePicker } from '../../ui/form/use-file-picker'
import { useStep } from '../../ui/form/use-saving'
import { Card } from '../../ui/layout'
import { useCompliance } from '../data/use-compliance'

const LOGO_MAX_BYTES = 1024 * 1024
const TYPES = ['image/png', 'image/jpeg']

/** The company's one logo; only owners change it. */
export function CompanyLogoCard() {
  const { me } = useCompliance().boot
  const { data: logo, reload } = useLoaded(() => rpc('legacy:apiKxLogoGet'))
  const { busy, step } = useStep()
  // Stands before the early return because hooks must run in the same order on every render.
  // upload can be named here since function declarations are hoisted.
  const { pick, picker } = useFilePicker(TYPES.join(), upload)
  // undefined means the logo has not arrived yet, so nobody sees the card. Once it is known that
  // there is none, an admin still gets the card to upload one, while others would have nothing to
  // look at.
  if (logo === undefined || (!logo && !me.admin)) return null

  async function upload(file: File) {
    // Checked again after picking, because a browser's list of accepted types is a hint that the
    // user can get round.
    if (!TYPES.includes(file.type)) return void toast.error('Use a PNG or JPG image.')
    // Exactly 1,048,576 bytes still pass; one more is refused. This comes before the file is read,
    // as Base64 makes it about a third longer.
    if (file.size > LOGO_MAX_BYTES) return void toast.error('That image is too large (1 MB at most).')
    await step('upload', async () => {
      await rpc('legacy:apiKxLogo', await readB64(file), file.name, file.type)
      await reload()
      toast.success('Logo saved.')
    })
  }
  const remove = () =>
    step('remove', async () => {
      await rpc('legacy:apiKxLogoRemove')
      await reload()
      toast.success('Logo removed.')
    })
  return (
    <Card tour="co-logo" className="mb-8 flex flex-wrap items-center gap-4 p-4">
      {/* papers are white, and the logo was made for them */}
      <div className="grid h-16 w-28 shrink-0 grid-rows-[minmax(0,1fr)] place-items-center rounded-md border border-line bg-white p-2">
        {logo ? (
          <img src={logo} alt="Company logo" className="size-full object-contain" />
        ) : (
          <span className="text-[#5d6481] text-xs">No logo</span>
        )}
      </div>
      <div className="min-w-0 grow basis-40">
        <h2 className="font-medium text-sm">Logo</h2>
        <p className="text-compact text-muted">
          {logo
            ? 'On pay slips, certificates and the joining pages.'
            : 'Without one, those show the company name.'}
        </p>
      </div>
      {me.admin && (
        <div className="flex gap-2">
          <Button variant="outline" disabled={busy !== ''} onClick={pick}>
            {busy === 'upload' ? 'Saving…' : logo ? 'Change' : 'Upload'}
          </Button>
          {logo && (
            <Button variant="ghost" disabled={busy !== ''} onClick={remove}>
              Remove
            </Button>
          )}
        </div>
      )}
      {picker}
    </Card>
  )
}
