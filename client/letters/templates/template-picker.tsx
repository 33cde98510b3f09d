import { ChevronDown } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { Button } from '../../ui/button'
import { mergeClasses } from '../../ui/merge-classes'
import { Popover, PopoverContent, PopoverTrigger } from '../../ui/popover'
import { TemplateList, type TemplateListProps } from './template-list'

interface TemplatePickerProps extends Omit<TemplateListProps, 'compact'> {
  label: ReactNode
  align?: 'start' | 'end'
  className?: string
}

/** A button that opens the letters to choose from. */
export function TemplatePicker({
  label,
  align = 'start',
  className,
  onPick,
  ...letters
}: TemplatePickerProps) {
  const [isOpen, setOpen] = useState(false)
  return (
    <Popover open={isOpen} onOpenChange={setOpen}>
      <PopoverTrigger asChild>
        <Button variant="outline" className={mergeClasses('min-w-0 max-w-full', className)}>
          <span className="min-w-0 truncate">{label}</span>
          <ChevronDown />
        </Button>
      </PopoverTrigger>
      <PopoverContent
        align={align}
        sideOffset={6}
        className="flex h-[min(440px,70dvh)] w-[min(320px,calc(100vw-32px))] flex-col p-3"
      >
        <TemplateList
          {...letters}
          onPick={template => {
            setOpen(false)
            onPick(template)
          }}
        />
      </PopoverContent>
    </Popover>
  )
}
