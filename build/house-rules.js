/** Who catches a lost answer and takes what holds where nothing is set, lets people do what the company forbids. */
const noDefaultForLostAnswer = {
  create(context) {
    const isCatch = ({ callee }) => callee.type === 'MemberExpression' && callee.property.name === 'catch'
    let depth = 0
    return {
      CallExpression(node) {
        if (isCatch(node)) depth++
        else if (depth && node.callee.name === 'unset')
          context.report({
            node,
            message:
              'A rule that was lost is no "no rule": decide by `known()` of `ask`, and show what is missing as missing',
          })
      },
      'CallExpression:exit'(node) {
        if (isCatch(node)) depth--
      },
    }
  },
}

/** What an edition does differently has a name in `env/edition.ts`: so everybody can see it, and a new firm can choose. */
const noComparedCustomer = {
  create(context) {
    return {
      BinaryExpression(node) {
        const sides = [node.left, node.right].map((side) => context.sourceCode.getText(side))
        if (sides.some((side) => side.startsWith('sysConfigTravel.customer')))
          context.report({ node, message: 'Give this difference a switch in `env/edition.ts`, and ask that' })
      },
    }
  },
}

export default {
  meta: { name: 'house' },
  rules: { 'no-default-for-lost-answer': noDefaultForLostAnswer, 'no-compared-customer': noComparedCustomer },
}
