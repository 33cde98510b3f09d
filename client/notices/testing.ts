/*
 * Holds a ready-made live notice for tests, with one recipient who hasn't opened it and no
 * acknowledgement or signature asked.
 */
import type { SentNotice } from '../../model/notices/notice'

/**
 * The spread groups share no key, so their order doesn't matter. Spread it and override single
 * fields for other cases.
 */
export const LIVE_NOTICE: SentNotice = {
  ...{ id: 'n1', rev: 1, title: 'Fire drill', body: '', kind: 'safety', level: 'info', status: 'live' },
  ...{ startsAt: '2026-12-01T04:00:00Z', endsAt: '2026-12-08T04:00:00Z', createdAt: '2026-12-01T04:00:00Z' },
  ...{ ackBy: '', needsSign: false, needsAck: false, sendEmail: false, pinned: false, file: '' },
  ...{ eventAt: '', eventPlace: '', holidayDay: '', by: 'Ayesha Rahman', byId: 'a', mine: true },
  ...{ audience: { everyone: true }, audienceText: 'everyone', total: 1, opened: 0, acked: 0, signed: 0 },
  ...{ answeredBy: '', answeredAt: '', declineReason: '', pendingEnd: '', dayOff: '' },
}
