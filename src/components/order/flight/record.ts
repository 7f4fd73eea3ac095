import { read } from '@/api/read'
import type { Id } from '@/api/records/common'
import type { FlightOrder } from '@/api/records/flight-order'

/** An order as the platform keeps it; those of past years lie in an archive. */
export const findFlightOrder = (id: Id, archiveYear?: Id) =>
  (archiveYear
    ? read.findArchiveOrder({ id, archiveYear })
    : read.queryFlightOrderDetails({ id })) as Promise<FlightOrder | undefined>
