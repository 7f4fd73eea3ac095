/*
 * Joins a message and the hotline with the translated "or".
 */
import { getLan } from '@/locales'
import * as hotline from '@/utils/hotline'

export const withHotline = (message = ''): string => hotline.withHotline(message, getLan('or'))
