/*
 * Plays the last step before an order, where a seat's late rules arrive and may call for a
 * question about luggage. One call is mocked, and the dialogs are answered by hand through
 * `dialogState`.
 */
import { expect, test, vi } from 'vitest'
import httpService from '@/api'
import { dialogState } from '@/platform/dialogs'
import { useLateRules } from './late-rules'
import type { SeatForm } from './seat'

vi.mock('@/api', () => ({ default: { getFlightChangeRefundPolicy: vi.fn() } }))

test('an order waits for the rules of its seat, and whoever won’t fly without luggage isn’t booked', async () => {
  const told = { returnCode: '0000', isLuggage: 0, signPolicy: '不得签转' }
  vi.mocked(httpService.getFlightChangeRefundPolicy).mockResolvedValue({ code: 0, data: told } as never)
  // The same object serves all rounds: a refusal leaves `areRulesLate` true, so the second round
  // asks again, while acceptance clears it and the last call passes without a dialog.
  const cabin = { isLuggage: -1, areRulesLate: true }
  const { isLuggageDeclined } = useLateRules({ cabin, flight: {} } as never as SeatForm)
  for (const [confirm, verdict, kept] of [
    [false, 'told', undefined],
    [true, undefined, '不得签转'],
  ] as const) {
    // Not awaited yet, since it can't settle before the dialog below is answered.
    const declined = isLuggageDeclined()
    await vi.waitFor(() => expect(dialogState.modals[0]?.options.content).toContain('无免费托运行李'))
    dialogState.modals[0]!.settle({ confirm, cancel: !confirm })
    expect([await declined, (cabin as { signPolicy?: string }).signPolicy]).toEqual([verdict, kept])
  }
  expect(await isLuggageDeclined()).toBeUndefined()
})

test('a seat whose rules can’t be had is ordered without them', async () => {
  // `isLuggageDeclined` catches nothing itself, so the failure has to be absorbed in what it
  // calls.
  vi.mocked(httpService.getFlightChangeRefundPolicy).mockRejectedValue('lost')
  const cabin = { isLuggage: -1, areRulesLate: true }
  expect(await useLateRules({ cabin, flight: {} } as never as SeatForm).isLuggageDeclined()).toBeUndefined()
})
