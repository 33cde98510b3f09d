/*
 * Gives each outreach channel its label and icon.
 */
import { type LucideIcon, Mail, MessageCircle, PhoneCall } from 'lucide-react'
import type { OutreachVia } from '../../model/outreach/plan'

/**
 * As a Record over OutreachVia, a new channel fails the type check until it has an entry here and
 * in the icons.
 */
export const CHANNEL_LABELS: Record<OutreachVia, string> = {
  call: 'AI call',
  whatsapp: 'WhatsApp',
  email: 'Email',
}

export const CHANNEL_ICONS: Record<OutreachVia, LucideIcon> = {
  call: PhoneCall,
  whatsapp: MessageCircle,
  email: Mail,
}
