/*
 * Shares a PNG; iOS goes by the `UTI`, Android by the MIME type.
 */
import { shareAsync } from 'expo-sharing'

import type { ShareSheet } from './types'

export const shareSheet: ShareSheet = {
  open: ({ url, title }) => shareAsync(url, { mimeType: 'image/png', UTI: 'public.png', dialogTitle: title }),
}
