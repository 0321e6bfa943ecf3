/** Lo mismo, pero falla si pasa el plazo. Lo que llegue después se tira. */
export function aTiempo<T>(promesa: Promise<T>, ms: number): Promise<T> {
  let reloj: ReturnType<typeof setTimeout>;
  const tarde = new Promise<never>((_, fallar) => {
    reloj = setTimeout(
      () => fallar(Object.assign(new Error('No contestó a tiempo.'), { code: 'deadline-exceeded' })),
      ms,
    );
  });
  return Promise.race([promesa, tarde]).finally(() => clearTimeout(reloj));
}
