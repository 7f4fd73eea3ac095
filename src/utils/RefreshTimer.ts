import { sysConfigTravel } from '@env/index'
import { getLan } from '@/locales'
import { readStorage, removeStorage, writeStorage } from '@/platform/storage'
import { timestampSeconds } from './DateUtil'
import { modal } from './ModalsManager'

/** Remembers when a page loaded its data, and asks for new data when prices and seats have grown old. */
export class RefreshTimer {
  constructor(readonly recordKey: string) {}

  recordTimestamp(): void {
    writeStorage(this.recordKey, timestampSeconds())
  }

  clearTimestamp(): void {
    removeStorage(this.recordKey)
  }

  isRecordTime(): boolean {
    return !!readStorage(this.recordKey)
  }

  isRefshData(): boolean {
    const recorded = readStorage<number>(this.recordKey)
    return !!recorded && timestampSeconds() - recorded > (sysConfigTravel.timeInterval || 15) * 60
  }

  async refshTips(): Promise<'confirm'> {
    await modal.showAlert(getLan('tips'), getLan('refshTips'))
    return 'confirm'
  }
}
