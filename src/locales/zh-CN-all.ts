/*
 * Loads the JSON files of `zh-CN/` eagerly, keyed by relative path.
 */
import type { Namespace } from './table'

export const allTexts = import.meta.glob<Namespace>('./zh-CN/*.json', { eager: true, import: 'default' })
