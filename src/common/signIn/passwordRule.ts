/** 8 to 20 characters without white space, of at least three kinds: A-Z, a-z, digits, all others. */
export const PWD_FLAG = /^(?!(?:[A-Za-z]*|[A-Z\d]*|[a-z\d]*|[^a-z\d]*|[^A-Z\d]*|[^A-Za-z]*)$)\S{8,20}$/

export const PASSWORD_RULE = '密码由8-20位包含数字、大小写字母、特殊字符中的至少3种组成'
