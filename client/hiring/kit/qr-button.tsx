import { Download, QrCode as QrIcon } from 'lucide-react'
import { Button } from '../../ui/button'
import { Popover, PopoverContent, PopoverTrigger } from '../../ui/popover'
import { QrCode } from '../../ui/qr-code'
import { saveQrPicture } from './save-qr-picture'

interface QrButtonProps {
  url: string
  label: string
  /** stands over the code */
  title: string
  /** of the picture's file, without its ending */
  fileName: string
  tour?: string
}

/** An address as a code for a poster, to look at or to save. */
export const QrButton = ({ url, label, title, fileName, tour }: QrButtonProps) => (
  <Popover>
    <PopoverTrigger asChild>
      <Button variant="outline" size="icon" aria-label={label} data-tour={tour}>
        <QrIcon />
      </Button>
    </PopoverTrigger>
    <PopoverContent align="end" className="grid w-56 justify-items-center gap-3 p-4">
      <p className="text-center font-medium text-sm">{title}</p>
      <QrCode text={url} size={168} />
      <Button variant="outline" size="sm" onClick={() => saveQrPicture(url, fileName)}>
        <Download />
        Download PNG
      </Button>
    </PopoverContent>
  </Popover>
)
