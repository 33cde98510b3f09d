import { errorOr } from '../../core/error-texts'

/** What to say about something that was thrown. */
export const errorMessage = (error: unknown) => errorOr(error, 'Something went wrong.')
