/** The pictures of a company's home page. Editors have written the links by hand: not all of them lead somewhere. */
const picture = (name: string) => `/static/images/resources-banner/${name}-banner.png`

export const banners = [
  { articleTitle: '商旅出行，一站办妥', articleContent: '/static/default-banner.png', articleUrl: '' },
  {
    articleTitle: '火车票改签规则',
    articleContent: `${picture('train')}\r\n`,
    articleUrlType: 3,
    articleUrl: "/src/pages/package-tips/tip-detail/tip-detail?params=[{'key':'articleId','value':'5001'}]",
  },
  {
    articleTitle: '常用发票抬头',
    articleContent: picture('hotel'),
    articleUrl: '/src/pages/package-my/invoice-title/invoice-title',
  },
  {
    articleTitle: '积分商城',
    articleContent: picture('flight'),
    articleUrlType: '2',
    articleUrl: 'javascript:alert(document.domain)',
  },
]
