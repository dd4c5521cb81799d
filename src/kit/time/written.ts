/** Making a formatter takes longer than drawing a row, so each is kept until the phone is in another time zone. */
export function written(form: Intl.DateTimeFormatOptions) {
  let zone: number | undefined;
  let formatter: Intl.DateTimeFormat;
  return (at: number) => {
    const here = new Date().getTimezoneOffset();
    if (zone !== here) [zone, formatter] = [here, new Intl.DateTimeFormat(undefined, form)];
    return formatter.format(at);
  };
}

/** The time of day as the phone writes it, "21:05" or "9:05 PM": the one clock of the app. */
export const timeText = written({ hour: 'numeric', minute: '2-digit' });
