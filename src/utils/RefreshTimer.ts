import { sysConfigTravel } from '@env/index'
import { getLan } from '@/locales'
import { readStorage, removeStorage, writeStorage } from '@/platform/storage'
import { timestampSeconds } from './DateUtil'
import { modal } from './ModalsManager'

/** What another window loads, or closes, makes nothing here newer or older: the stored time is for a reload. */
const loadedHere = new Map<string, number>()

/** Remembers when a page loaded its data, and asks for new data when prices and seats have grown old. */
export class RefreshTimer {
  constructor(readonly recordKey: string) {}

  recordTimestamp(): void {
    const time = timestampSeconds()
    loadedHere.set(this.recordKey, time)
    writeStorage(this.recordKey, time)
  }

  clearTimestamp(): void {
    loadedHere.delete(this.recordKey)
    removeStorage(this.recordKey)
  }

  isRecordTime(): boolean {
    return !!this.recorded()
  }

  isRefshData(): boolean {
    const recorded = this.recorded()
    return !!recorded && timestampSeconds() - recorded > (sysConfigTravel.timeInterval || 15) * 60
  }

  private recorded(): number | undefined {
    return loadedHere.get(this.recordKey) ?? readStorage<number>(this.recordKey)
  }

  async refshTips(): Promise<'confirm'> {
    await modal.showAlert(getLan('tips'), getLan('refshTips'))
    return 'confirm'
  }
}
