/** Whether the effects of a new screen are running. Its crumb is taken only after them. */
export const screenChange = { isUnderWay: false };
