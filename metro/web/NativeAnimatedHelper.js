/** Browsers animate by script. So nothing reaches what the original has for the animations of a phone's system. */
export const shouldUseNativeDriver = () => false;

export default { API: { flushQueue() {} } };
