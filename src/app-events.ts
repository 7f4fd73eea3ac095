/** Asked by whoever has the popup for it. */
export interface Question {
  title: string
  contents: readonly string[]
  okBtn: string
  cancleBtn: string
  cb?: (isConfirmed: boolean) => void
}

/**
 * What pages tell one another, and what comes along; `void`: nothing. A new event is a new line. An answer to the page
 * that asked is no event: `pick` brings it.
 */
declare global {
  interface AppEvents {
    // Lists and pages that read anew
    aprveRefreshData: void
    refreshApplicationList: void
    refreshApplyOrderList: void
    applicationDeleted: string | number
    refreshSearchApplyOrderList: void
    refreshHistoryApplyOrderList: void
    refreshApplySubsidy: void
    refeshNoApplyOrderList: void
    refreshCostConfirmList: void
    refreshOrderConfirmPel: void
    refreshOrderList: void
    refreshPushOrderPage: void
    refreshSubsidyConfirmList: void
    refreshTipList: void
    /** A tip was read, liked or commented on. */
    getTipList: void
    refreshTravelConfirmList: void
    refreshTripList: void
    refreshLeaveWords: void
    /** Which tab of the days out with the team shows. */
    changeTabTeambuildingList: number
    refreshFlightOrderList: void
    refreshFlightDetails: void
    refreshHotelOrderList: void
    refreshFavouriteHotels: void
    refreshRecuperationOrderList: void
    refreshHotelOrderListHome: void
    refreshHotelDetails: void
    refreshTrainOrderList: void
    refreshPerosnalOrderList: void
    refreshHotelRoomPage: void
    refreshTrainOrderListHome: void
    refreshTrainDetails: void
    refreshAlternateOrderList: void
    refreshCarDetails: void
    refreshNonLocalPersonList: void
    refreshSelectUserList: void
    refreshUserCertificate: void

    // The home page and its tabs
    refreshHomeTravelApprovalCount: void
    refreshMyTravelApprovalCount: void
    refreshMyTravelApply: void
    /** Whether there are unread messages. */
    refeshTabMessageState: boolean
    /** How many trips lie ahead. */
    refeshScheduleCount: number
    /** Which tab of the private orders shows. */
    changeTabToPrivateList: number

    // Others
    loginModeUpdated: void
    'confirm-open': Question
  }
}
