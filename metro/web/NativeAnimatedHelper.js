// The original module hands animations over to the phone's system. In browsers all animations run in JavaScript, so this
// module only says that there is no such system.
export const shouldUseNativeDriver = () => false;

export default { API: { flushQueue() {} } };
