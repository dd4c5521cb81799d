// A text field shows its caret when it has the focus: the browser's frame around it is one sign too many.
// The words on a button are not there to be marked, as a browser does when a finger slides over them.
const style = document.createElement('style');
style.textContent = 'input, textarea { outline: none; } [role="button"], [role="tab"], [role="slider"] { user-select: none; }';
document.head.append(style);

export {};
