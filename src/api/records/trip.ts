/** The weather of a place by now. */
export interface Weather {
  cityName?: string
  /** With or without its unit. */
  temperature?: string
  weatherTxt?: string
  /** The address of a picture, which holds the weather's code. */
  weatherIcon?: string
}
