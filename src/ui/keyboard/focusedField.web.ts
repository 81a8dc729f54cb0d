/** Whether the next key is meant for a text. */
export const hasFocusedField = () => /^(INPUT|TEXTAREA)$/.test(document.activeElement?.tagName ?? '');
